#include "game/daily/machines/MachineLamps.h"

#include <cmath>

namespace {

constexpr float StepSeconds = 0.03f;  // from lamp to lamp
constexpr float BlinkSeconds = 0.8f;
constexpr int Rounds = 3;        // of dark and of light
constexpr int Alternations = 6;  // after them

}  // namespace

void MachineLamps::OnWake() {
  for (const SceneObject& lamp : Object().Children()) lamps_.push_back(lamp.Get<Image>());
}

void MachineLamps::Play(Pattern pattern) {
  pattern_ = pattern;
  start_ = clock_.Time() - (pattern == Pattern::Alternation ? ChaseSeconds() : 0);
}

void MachineLamps::Light(int lamp, bool lit) {
  if (lamp >= 0 && lamp < Count()) lamps_[static_cast<std::size_t>(lamp)]->SetSprite(lit ? "ui/lampOn" : "ui/lampOff");
}
void MachineLamps::LightAll(bool lit) {
  for (int lamp = 0; lamp < Count(); ++lamp) Light(lamp, lit);
}

void MachineLamps::OnUpdate() {
  if (pattern_ == Pattern::Still) return;
  const auto seconds = static_cast<float>(clock_.Time() - start_);
  for (int lamp = 0; lamp < Count(); ++lamp) Light(lamp, IsLit(lamp, seconds));
}

float MachineLamps::ChaseSeconds() const {
  return static_cast<float>(2 * Rounds * Count()) * StepSeconds;
}

bool MachineLamps::IsLit(int lamp, float seconds) const {
  if (pattern_ == Pattern::Blink) return std::fmod(seconds, 2 * BlinkSeconds) >= BlinkSeconds;
  seconds = std::fmod(seconds, ChaseSeconds() + Alternations * alternation);
  if (seconds >= ChaseSeconds()) {
    const int turn = static_cast<int>((seconds - ChaseSeconds()) / alternation);
    return (lamp + turn) % 2 == 0;
  }
  const int step = static_cast<int>(seconds / StepSeconds) % (2 * Count());
  return step < Count() ? lamp > step : lamp <= step - Count();
}
