#pragma once
#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/Screen.h"
#include "game/level/boosters/InLevelSpawnable.h"

/// A piggy bank on the level. It hops until it is touched.
class PiggyBankInLevel final : public IInLevelSpawnableBase {
 public:
  PiggyBankInLevel(Lazy<BoosterSpawnAnimator> animator, Clock& clock)
      : IInLevelSpawnableBase(animator), clock_(clock) {}

  Ref<SceneObject> pig;
  FIELDS(touch, sparks, pig)
  void OnUpdate() override;

 private:
  Clock& clock_;
};

class PiggyBankReferenceHolder final : public Component {
 public:
  Ref<TicketsButton> rewardButton;
  Ref<Label> amountText;
  Ref<SceneObject> coinFlyFrom;
  FIELDS(rewardButton, amountText, coinFlyFrom)
};

/// Drops the piggies that are due, and offers the coins of the one that was touched: the first ever for nothing, later
/// ones for a ticket or an ad. Who closes the window loses them.
class PiggyBankEventsController : public Screen {};
void BindPiggyBankEventsController(Container& container);
