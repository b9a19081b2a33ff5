#include "game/ui/Countdown.h"

#include <algorithm>

void Countdown::Start(float seconds, std::function<void(float)> show, std::function<void()> end) {
  Stop();
  left_ = seconds;
  show_ = std::move(show);
  end_ = std::move(end);
  routine_ = waiting_.StartRoutine(Run());
}

Routine Countdown::Run() {
  show_(left_);
  while (left_ > 0) {
    co_await NextFrame();
    left_ = std::max(0.f, left_ - clock_.DeltaTime());
    show_(left_);
  }
  const std::function<void()> end = end_;  // it may start the next one
  end();
}
