#include "robot/BonusHand.h"

#include <cmath>

#include "game/worlds/bonuslevel/BonusLevel.h"

bool BonusHand::IsPlaying() const {
  return play_.Get<BonusLevelController>().State() == BonusLevelState::Playing;
}

void BonusHand::Go(float direction, double seconds) {
  play_.Stick({std::sin(direction), std::cos(direction)}, seconds);
}

double BonusHand::DriveOn(bool buysTime) {
  constexpr double decisionSeconds = 0.45, reactionSeconds = 0.25;
  constexpr int mostTimes = 10;  // that it buys more time: whoever needs more can't win
  double driven = 0;
  int times = 0;
  while (IsPlaying()) {
    if (play_.GetProgram().Ui().Find("TimeEnded/Popup")) {
      if (!buysTime) break;
      if (++times > mostTimes) throw PlayError("This world can't be won, however much time there is");
      play_.Seconds(0.5);
      play_.Tap("TimeEnded/Popup/AddTimeButton");
      play_.Until([this] { return play_.Get<BonusLevelController>().IsRunning(); }, 30, "more time");
    }
    const float decided = Decide(direction_);
    Go(direction_, reactionSeconds);
    direction_ = decided;
    if (IsPlaying()) Go(direction_, decisionSeconds - reactionSeconds);
    driven += decisionSeconds;
  }
  return driven;
}

void BonusHand::Press(const char* button) {
  play_.Until([&] { return play_.GetProgram().Ui().Find(button) != nullptr; }, 10, button);
  play_.Seconds(0.7);
  play_.Tap(button);
}
