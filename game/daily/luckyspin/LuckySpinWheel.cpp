#include "game/daily/luckyspin/LuckySpinWheel.h"

#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/scene/Transform.h"

namespace {

constexpr float RewardDistance = 256;  // of the tiles from the middle, units
constexpr float TurnInSeconds = 1;
constexpr float WholeTurns = 5 * 360;
constexpr float BentAngle = -30;  // of the pointer, while a peg passes
constexpr float BendSeconds = 0.05f, BendBackSeconds = 0.2f;

/// The share of the way after a share of the time: a push, then it loses half its speed again and again.
float RunOut(float time) {
  constexpr float push = 0.15f, halvings = 10;
  const auto way = [](float at) { return 1 - std::exp2(-halvings * at * at / (at + push)); };
  return way(time) / way(1);
}

/// How many pegs have passed the pointer.
int PegsAt(float angle) {
  return static_cast<int>(std::floor(angle / LuckySpinWheel::SectorAngle + 0.5f));
}

}  // namespace

void LuckySpinWheel::PlaceReward(Rect& view, int sector) {
  const float angle = SectorAngle * static_cast<float>(sector), radians = glm::radians(angle);
  view.Object().SetParent(&*rewardSpawnPoint, SceneObject::Keep::LocalPose);
  view.SetPosition(RewardDistance * glm::vec2(std::sin(radians), std::cos(radians)));
  view.Object().SetLocalRotation(FromEuler({0, 0, -angle}));
}

void LuckySpinWheel::TurnIn() {
  tweens_.Stop(turning_);
  turning_ =
      tweens_.Start(Tween(TurnInSeconds, [this, from = angle_ - 360](float share) { Turn(glm::mix(from, 0.f, share)); })
                        .Ease(Easing::OutQuart)
                        .Of(*this));
}

void LuckySpinWheel::Spin(float finalAngle) {
  tweens_.Stop(turning_);
  const auto turn = [this, from = angle_, to = finalAngle + WholeTurns](float share) {
    const int pegs = PegsAt(angle_);
    const float angle = glm::mix(from, to, share);
    if (PegsAt(angle) > pegs) Tick();
    Turn(angle);
  };
  turning_ = tweens_.Start(
      Tween(SpinSeconds, turn).Ease(RunOut).OnComplete([this, finalAngle] { Turn(finalAngle); }).Of(*this));
}

void LuckySpinWheel::Turn(float angle) {
  angle_ = angle;
  wheel->SetLocalRotation(FromEuler({0, 0, angle}));
}

void LuckySpinWheel::Tick() {
  audio_->PlayOneShot(ClipName::TickSpinWheelSound, 0.1f);
  constexpr float seconds = BendSeconds + BendBackSeconds, bendShare = BendSeconds / seconds;
  tweens_.Stop(bending_);
  bending_ = tweens_.Start(Tween(seconds,
                                 [this, from = bent_](float share) {
                                   bent_ = share < bendShare ? glm::mix(from, BentAngle, share / bendShare)
                                                             : BentAngle * (1 - share) / (1 - bendShare);
                                   arrowRotator->SetLocalRotation(FromEuler({0, 0, bent_}));
                                 })
                               .Ease(Easing::Linear)
                               .Of(*this));
}
