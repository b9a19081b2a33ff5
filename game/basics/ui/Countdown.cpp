#include "game/basics/ui/Countdown.h"

#include <algorithm>

void Countdown::Start(float seconds, std::function<void(float)> show, std::function<void()> end,
                      std::function<bool()> holds) {
  Stop();
  left_ = seconds;
  show_ = std::move(show);
  end_ = std::move(end);
  holds_ = std::move(holds);
  routine_ = waiting_.StartRoutine(Run());
}

Routine Countdown::Run() {
  show_(left_);
  while (left_ > 0) {
    co_await NextFrame();
    if (holds_ && holds_()) continue;
    left_ = std::max(0.f, left_ - clock_.DeltaTime());
    show_(left_);
  }
  const std::function<void()> end = end_;  // it may start the next one
  end();
}
