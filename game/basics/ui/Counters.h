#pragma once
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"

/// What the player has of one currency.
class CounterReferenceHolder final : public Component {
 public:
  Ref<Rect> icon;  // what is earned flies into it
  Ref<Label> value;
  Ref<Button> plus;  // leads to more; on where somebody sells it
  FIELDS(icon, value, plus)
};

/// The three counters at the top of every scene that is played. Popups borrow them.
class CountersReferenceHolder final : public Component {
 public:
  Ref<CounterReferenceHolder> coins, gems, tickets;
  FIELDS(coins, gems, tickets)
};
