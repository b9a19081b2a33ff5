#pragma once
#include "engine/base/Clock.h"
#include "engine/ui/Controls.h"
#include "game/basics/core/RuntimeTickableHandler.h"

/// Makes a button repeat while it is held: first after 0.2 s, then every 0.25 s, and a little faster each time.
class HoldButton final : private Tickable {
 public:
  HoldButton(Button& button, Clock& clock, RuntimeTickableHandler& ticks);
  HoldButton(const HoldButton&) = delete;

  Event<> OnClickedEvent;  // a tap, or a repetition
  /// Also before the scene ends.
  void StopHandle();

 private:
  void Tick() override;
  Clock& clock_;
  RuntimeTickableHandler& ticks_;
  bool isHolding_ = false;
  bool skipsClick_ = false;  // the one that ends a hold
  double nextRepeat_ = 0;    // game time
  float faster_ = 0;         // seconds
  Subscriptions subscriptions_;
};
