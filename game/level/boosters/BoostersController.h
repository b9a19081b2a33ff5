#pragma once
#include <map>
#include <memory>
#include <string_view>
#include "game/level/ground/ActiveBoosters.h"

#include "engine/compose/Container.h"
#include "game/level/boosters/Booster.h"

/// All boosters of the scene. Their time passes while the vehicle is out on the level and no screen is open.
class BoostersController : public ActiveBoosters {
 public:
  Event<Booster&> AddedTimeBoosterEvent;     // a new timed one, also from a saved game
  Event<Booster&> ExtendedTimeBoosterEvent;  // more time, or started again
  Event<Booster&> ActivateBoosterEvent;      // whatever starts: take effect
  Event<Booster&> DeactivateBoosterEvent;    // whatever ends
  Event<Booster&> AddedIAPBoosterEvent;
  Event<Booster&> StartedBoosterEvent;

  /// Ended ones stay in the list.
  using List = std::map<BoosterType, std::unique_ptr<Booster>>;
  virtual const List& TimeBoosters() const = 0;
  virtual const List& IAPBoosters() const = 0;

  /// `payment` goes to analytics; "free" means the shorter time.
  virtual void AddTimeBooster(BoosterType type, std::string_view payment) = 0;
  virtual void AddTimeBooster(BoosterType type, std::string_view payment, int seconds) = 0;
  /// For good; nothing when it is owned already.
  virtual void StartIAPBooster(BoosterType type) = 0;
};
void BindBoostersController(Container& container);
