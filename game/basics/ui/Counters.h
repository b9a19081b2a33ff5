#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/basics/core/Currency.h"

/// What the player has of one currency.
class CounterReferenceHolder final : public Component {
 public:
  Ref<Rect> icon;  // what is earned flies into it
  Ref<Label> value;
  Ref<Button> plus;  // leads to more; whoever sells it switches it on
  FIELDS(icon, value, plus)
};

/// The three counters at the top of every scene that is played. Popups borrow them.
class CountersReferenceHolder final : public Component {
 public:
  Ref<CounterReferenceHolder> coins, gems, tickets;
  FIELDS(coins, gems, tickets)
};

/// Their numbers: each runs to what the player has in two seconds.
class RunningCounters {
 public:
  virtual ~RunningCounters() = default;
  /// So much has come, or gone below 0. False when the number was still running: then it only runs further.
  virtual bool Run(Currency currency, double change) = 0;
  /// Shows what the player has, at once.
  virtual void Set(Currency currency) = 0;
};
void BindRunningCounters(Container& container);
