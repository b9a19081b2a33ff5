#include "game/level/boosters/Booster.h"

#include <stdexcept>

void Booster::RequireTimed() const {
  if (isPermanent_) throw std::logic_error("This booster does not support this method");
}

void Booster::StartBooster() {
  isActive_ = true;
  isContinue_ = false;
  StartBoosterEvent.Raise(*this);
}

void Booster::SetTime(float seconds) {
  RequireTimed();
  secondsLeft_ = seconds;
  OnSecondsChanged.Raise(seconds);
}

void Booster::AddSecondsAfterContinue() {
  AddTime(SecondsAfterContinue);
  isContinue_ = true;
}

void Booster::SetPause(bool isPaused) {
  RequireTimed();
  isPaused_ = isPaused;
}

void Booster::Tick(float seconds) {
  if (isPaused_) return;
  AddTime(-seconds);
  if (secondsLeft_ <= 0) TimeEndBoosterEvent.Raise(*this);
}

void Booster::Deactivate() {
  RequireTimed();
  isActive_ = false;
  EndBoosterEvent.Raise(*this);
  StartBoosterEvent.Clear();
  EndBoosterEvent.Clear();
  TimeEndBoosterEvent.Clear();
  OnSecondsChanged.Clear();
}
