#include "game/daily/dailybonus/DailyBonusPanels.h"

#include "engine/scene/ObjectTweens.h"

namespace {

constexpr float BreathSeconds = 0.25f;
constexpr float BreathScale = 1.05f;
constexpr float PassedAlpha = 0.5f;  // of what has been taken
constexpr float ProgressSeconds = 0.4f;
constexpr float PopSeconds = 0.2f;

}  // namespace

void DailyBonusDayPanel::SpawnPrize(DailyBonusReward& reward) {
  reward.GetView().Object().SetParent(&rewardSpawnPoint->Object(), SceneObject::Keep::LocalPose);
}

void DailyBonusDayPanel::SetSelect(bool isToday) {
  selectDay->SetActive(isToday);
  if (!isToday) return;
  titleText->SetStyle("value");
  Object().SetLastSibling();
}

void DailyBonusDayPanel::SetSelectAnimation(bool runs) {
  tweens_.Stop(breath_);
  breath_ = tweens_.Start(runs ? ScaleTo(Object(), glm::vec3(BreathScale), BreathSeconds)
                                     .Ease(Easing::OutSine)
                                     .Loops(-1, Tween::Loop::BackAndForth)
                               : ScaleTo(Object(), glm::vec3(1), BreathSeconds).Ease(Easing::OutSine));
}

void DailyBonusDayPanel::SetPassed() {
  PopIn(tweens_, *passedImage, BreathSeconds);
  CanvasGroup& rewards = *rewardSpawnPoint->Object().Get<CanvasGroup>();
  tweens_.Start(
      Tween(BreathSeconds, [&rewards](float share) { rewards.alpha = glm::mix(1.f, PassedAlpha, share); }).Of(rewards));
}

void DailyBonusMainProgressPanel::SetProgress(float progress) {
  if (fullLength_ == 0) fullLength_ = fill->size.x;
  fill->SetSize({fullLength_ * std::clamp(progress, 0.f, 1.f), fill->size.y});
}

Routine DailyBonusMainProgressPanel::SetProgress(float progress, float oldProgress) {
  tweens_.Start(Tween(ProgressSeconds, [this, progress, oldProgress](float share) {
                  SetProgress(glm::mix(oldProgress, progress, share));
                }).Of(*this));
  co_await Seconds(ProgressSeconds);
}

void DailyBonusMainProgressPanel::SetDay(int gift, int day) {
  Point(gift).text->SetText(std::to_string(day));
}

void DailyBonusMainProgressPanel::SetCompleted(int gift, bool isCompleted) {
  Point(gift).image->SetSprite(GiftLook::Sprite(gift, isCompleted));
  Point(gift).passedImage->SetActive(isCompleted);
}

Routine DailyBonusMainProgressPanel::SetCompletedWait(int gift) {
  SceneObject& tick = *Point(gift).passedImage;
  tick.SetActive(true);
  tick.SetLocalScale(glm::vec3(0));
  tweens_.Start(Tween::Sequence()
                    .Append(ScaleTo(tick, glm::vec3(1.5f), PopSeconds).Ease(Easing::OutCubic))
                    .Append(ScaleTo(tick, glm::vec3(1), PopSeconds).Ease(Easing::OutCubic)));
  co_await Seconds(2 * PopSeconds);
}
