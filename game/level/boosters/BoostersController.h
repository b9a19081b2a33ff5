#pragma once
#include <map>
#include <memory>

#include "engine/compose/Container.h"
#include "game/level/boosters/Booster.h"
#include "game/level/ground/ActiveBoosters.h"

/// How a booster for some time was got. A free one lasts less long.
enum class BoosterPayment { Free, Ticket, Rewarded, Reward, DailyBonus };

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

  virtual void AddTimeBooster(BoosterType type, BoosterPayment payment) = 0;
  virtual void AddTimeBooster(BoosterType type, BoosterPayment payment, int seconds) = 0;
  /// For good; nothing when it is owned already.
  virtual void StartIAPBooster(BoosterType type) = 0;
};
void BindBoostersController(Container& container);
