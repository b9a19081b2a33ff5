#include "game/daily/slotmachine/SlotMachineReel.h"

#include <algorithm>
#include <array>
#include <cmath>

namespace {

constexpr int Turns = 20;           // of the first reel; each later one makes one more
constexpr float FastStep = 0.02f;   // seconds for one picture at first
constexpr float SlowStep = 0.125f;  // more at the end
constexpr float CellHeight = 214;   // units

float SlownessAt(int step, int steps) {
  return std::exp2(10 * static_cast<float>(step + 1) / static_cast<float>(steps) - 10);
}

/// When each of the steps has ended, seconds.
std::vector<float> EndsOf(int steps) {
  std::vector<float> ends;
  float time = 0;
  for (int step = 0; step < steps; ++step) {
    time += FastStep * (1 + std::floor(SlownessAt(step, steps) * SlowStep / FastStep));
    ends.push_back(time);
  }
  return ends;
}

}  // namespace

void SlotMachineReel::OnWake() {
  for (const SceneObject& picture : Object().Children()) pictures_.push_back(picture.Get<Image>());
  Show(static_cast<float>(shown), 0);
}

void SlotMachineReel::Spin(std::string_view name) {
  const int count = static_cast<int>(pictures_.size());
  const auto hasName = [name](const Image* picture) { return picture->Object().Name() == name; };
  const auto target = static_cast<int>(std::ranges::find_if(pictures_, hasName) - pictures_.begin());
  const int steps = count * (Turns + number) + (shown - target + count - 1) % count + 1;
  const std::vector<float> ends = EndsOf(steps);
  const auto turn = [this, ends, start = shown, last = 0](float share) mutable {
    const float time = share * ends.back();
    const int step = static_cast<int>(std::ranges::lower_bound(ends, time) - ends.begin());
    const float begin = step == 0 ? 0 : ends[static_cast<std::size_t>(step - 1)];
    const float passed = (time - begin) / (ends[static_cast<std::size_t>(step)] - begin);
    const int all = static_cast<int>(ends.size());
    Show(static_cast<float>(start - step) - passed, share < 1 ? 1 - SlownessAt(step, all) : 0);
    if (std::exchange(last, step) != step && number == 2) audio_->PlayOneShot(ClipName::SlotTickSpinWheelSound, 1);
  };
  const auto stop = [this, target] {
    constexpr std::array pitches = {1.f, 1.26f, 1.5f};
    shown = target;
    Show(static_cast<float>(target), 0);
    audio_->PlayOneShot(ClipName::FinishSlotTickSound, 1, pitches[static_cast<std::size_t>(number)]);
  };
  turning_ = tweens_.Start(Tween(ends.back(), turn).Ease(Easing::Linear).OnComplete(stop).Of(*this));
}

void SlotMachineReel::Show(float at, float blur) {
  const auto count = static_cast<float>(pictures_.size());
  for (std::size_t i = 0; i < pictures_.size(); ++i) {
    float below = static_cast<float>(i) - at + count / 2;  // the window's middle, in pictures
    below -= count * std::floor(below / count) + count / 2;
    SceneObject& picture = pictures_[i]->Object();
    picture.Get<Rect>()->SetPosition({0, -below * CellHeight});
    picture.SetLocalScale({1 - 0.4f * blur, 1 + 2 * blur, 1});
    pictures_[i]->SetColour({1, 1, 1, 1 - 0.5f * blur});
  }
}
