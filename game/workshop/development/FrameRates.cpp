#include "game/workshop/development/FrameRates.h"

#include <fmt/format.h>

#include <algorithm>
#include <numeric>

namespace {
constexpr int FastestShown = 99;
constexpr int FastestCounted = 1000;
}  // namespace

int FrameRates::Of(double seconds) {
  return seconds * FastestCounted > 1 ? static_cast<int>(1 / seconds) : FastestCounted;
}
void FrameRates::Add(int rate) {
  rates_[next_] = rate;
  next_ = (next_ + 1) % rates_.size();
}
int FrameRates::Highest() const {
  return *std::max_element(rates_.begin(), rates_.end());
}
int FrameRates::Average() const {
  return std::accumulate(rates_.begin(), rates_.end(), 0) / static_cast<int>(rates_.size());
}
int FrameRates::Lowest() const {
  return *std::min_element(rates_.begin(), rates_.end());
}

void FPSDisplayComponent::OnEnable() {
  rates_ = FrameRates(frameRange);
  last_ = clock_.RealTime();
  taps_ = 0;
  source_.Pause();
  view_.Add(*this);
}
void FPSDisplayComponent::OnDisable() {
  view_.Remove(*this);
}

void FPSDisplayComponent::Draw(ViewSystem&) {
  const double now = clock_.RealTime();
  const int rate = FrameRates::Of(now - std::exchange(last_, now));
  rates_.Add(rate);
  if (rate == 0) source_.Pause();  // over a second: the game was away
  source_.Add(rate);
  Show(*highest, rates_.Highest());
  Show(*average, rates_.Average());
  Show(*lowest, rates_.Lowest());
}
void FPSDisplayComponent::Show(Label& label, int rate) {
  label.SetText(fmt::format("{:02}", std::min(rate, FastestShown)));
  label.SetColour(rate >= good ? goodColour : rate >= fair ? fairColour : poorColour);
}

void FPSDisplayComponent::PointerClick(const PointerEvent&) {
  if (++taps_ >= deactivationClickAmount) Object().SetActive(false);
}
void FPSDisplayComponent::Drag(const PointerEvent& event) {
  Rect& rect = *Object().Get<Rect>();
  rect.SetPosition(rect.position + event.delta);
  rect.Place();
  const auto corners = rect.WorldCorners(), screen = rect.ParentRect()->WorldCorners();
  const glm::vec2 low(corners[0]), high(corners[2]), least(screen[0]), most(screen[2]);
  rect.SetPosition(rect.position + glm::max(least - low, 0.f) - glm::max(high - most, 0.f));
}
