#include "game/daily/slotmachine/SlotMachineLamps.h"

void SlotMachineLampAnimation::StartLampAnimation() {
  if (!IsActive()) return;
  machine->Play(MachineLamps::Pattern::Chase);
  Object().StopRoutine(prizes_);
  prizes_ = Object().StartRoutine(PrizeAnimation());
}

void SlotMachineLampAnimation::SpinAnimation() {
  machine->Play(MachineLamps::Pattern::Blink);
  Object().StopRoutine(prizes_);
  for (MachineLamps* lamps : {&*leftPrize, &*middlePrize, &*rightPrize}) lamps->LightAll(true);
}

void SlotMachineLampAnimation::LightSides(int lamp, bool lit) {
  leftPrize->Light(lamp, lit);
  rightPrize->Light(lamp, lit);
}

Routine SlotMachineLampAnimation::PrizeAnimation() {
  constexpr float fast = 0.03f, slow = 0.2f, pair = 0.15f;  // seconds
  constexpr int rounds = 3;
  co_await NextFrame();  // until all lamps are there
  const int sides = leftPrize->Count(), middle = middlePrize->Count();
  for (;;) {
    for (int step = 0; step < 2 * rounds; ++step) {  // the sides go dark while the middle lights up, and back
      const bool lit = step % 2 == 1;
      for (int lamp = 0; lamp < sides; ++lamp) {
        LightSides(lamp, lit);
        co_await Seconds(fast);
      }
      for (int lamp = 0; lamp < middle; ++lamp) {
        middlePrize->Light(lamp, !lit);
        co_await Seconds(fast);
      }
    }
    for (int step = 0; step < 2 * rounds; ++step) {  // a dark one runs along the sides, and back
      const bool runsBack = step % 2 == 1;
      for (int i = 0; i < sides; ++i) {
        const int lamp = runsBack ? sides - 1 - i : i;
        LightSides(lamp, false);
        LightSides(runsBack ? lamp + 1 : lamp - 1, true);
        co_await Seconds(slow);
      }
      for (int lamp = 0; lamp < middle; lamp += 2) {
        middlePrize->Light(lamp, !runsBack);
        middlePrize->Light(lamp + 1, !runsBack);
        co_await Seconds(pair);
      }
    }
  }
}
