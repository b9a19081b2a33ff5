#include "game/basics/ui/HoldButton.h"

namespace {
constexpr double TimeToRegister = 0.2;
constexpr double RepeatRate = 0.25;
constexpr float FasterStep = 0.01f;
constexpr float FasterLimit = 0.1f;
}  // namespace

HoldButton::HoldButton(Button& button, Clock& clock, RuntimeTickableHandler& ticks) : clock_(clock), ticks_(ticks) {
  subscriptions_.On(button.OnDown, [this] {
    if (!std::exchange(isHolding_, true)) ticks_.Register(*this);
    skipsClick_ = false;
    nextRepeat_ = clock_.Time() + TimeToRegister;
  });
  subscriptions_.On(button.OnUp, [this] { StopHandle(); });
  subscriptions_.On(button.OnClick, [this] {
    if (!std::exchange(skipsClick_, false)) OnClickedEvent.Raise();
  });
}

void HoldButton::StopHandle() {
  if (std::exchange(isHolding_, false)) ticks_.Unregister(*this);
  faster_ = 0;
}

void HoldButton::Tick() {
  if (!isHolding_ || clock_.Time() < nextRepeat_) return;
  skipsClick_ = true;
  nextRepeat_ = clock_.Time() + RepeatRate - static_cast<double>(faster_);
  if (faster_ < FasterLimit) faster_ += FasterStep;
  OnClickedEvent.Raise();
}
