#include "game/daily/missions/DailyMissionPanels.h"

#include <cmath>

#include "engine/scene/ObjectTweens.h"
#include "game/basics/core/TextExtensions.h"
#include "game/basics/localization/Texts.h"
#include "game/daily/missions/DailyMissionsLocalization.h"

namespace {

/// One frame of a bar on its way to a value, which may change meanwhile: fast at first, the whole bar in 0.6 s.
void RunTo(Slider& bar, float value, float seconds) {
  const float way = value - bar.value;
  if (way == 0) return;
  const float step = std::abs(way) * (1 - std::exp(-6 * seconds)) + 0.3f * bar.max * seconds;
  bar.SetValue(std::abs(way) <= step ? value : bar.value + std::copysign(step, way));
}

/// Uses of boosters are counted in seconds and shown in minutes.
int Displayed(const DailyMission& mission, int value) {
  return IsUseBoosterMission(mission) ? value / 60 : value;
}

}  // namespace

void DailyMissionPanelController::Show(const DailyMission& mission, std::unique_ptr<DailyBonusReward> reward) {
  mission_ = &mission;
  shown_ = mission;
  if (reward_) reward_->GetView().Object().Destroy();
  reward_ = std::move(reward);
  reward_->GetView().Object().SetParent(&*rewardParent, SceneObject::Keep::LocalPose);
  description->SetText(LocalizeMission(*texts_, mission));
  slider->SetRange(0, static_cast<float>(Displayed(mission, mission.targetValue)));
  slider->SetValue(static_cast<float>(Displayed(mission, mission.currentValue)));
  ShowCount();
  ShowButtons();
  subscriptions_.Clear();
  subscriptions_.On(payment_->OnChanged, [this] { ShowButtons(); });
}

void DailyMissionPanelController::Complete() {
  mission_ = nullptr;
  shown_.Finish();
  ShowCount();
  ShowButtons();
  completedIcon->SetLocalScale(glm::vec3(0));
  tweens_.Start(ScaleTo(*completedIcon, glm::vec3(1), 0.25f).Ease(Easing::OutBack));
}

void DailyMissionPanelController::SetLocked(bool locked) {
  skipButton->SetLocked(locked);
  claimFace_.Show(*claimButton->Object().Get<Panel>(), !locked);
  SellingFace::Show(*claimText, !locked);
}

void DailyMissionPanelController::OnUpdate() {
  if (mission_ && shown_.currentValue != mission_->currentValue) {
    shown_.currentValue = mission_->currentValue;
    ShowCount();
    ShowButtons();
  }
  const auto value = static_cast<float>(Displayed(shown_, shown_.currentValue));
  if (slider->value == value) return;
  RunTo(*slider, value, clock_.DeltaTime());
  if (slider->value != value || !mission_ || !mission_->IsFinished()) return;
  ShowButtons();
  OnFinished.Raise();
}

void DailyMissionPanelController::ShowCount() {
  const auto text = [this](int value) {
    return IsUseBoosterMission(shown_) ? TextExtensions::ConvertSecondsToMinute(value)
                                       : TextExtensions::ShortKmbMaker(static_cast<float>(value));
  };
  progressCounter->SetText(fmt::format("{} / {}", text(shown_.currentValue), text(shown_.targetValue)));
}

void DailyMissionPanelController::ShowButtons() {
  const bool isFull = shown_.IsFinished() && slider->value >= slider->max;
  slider->fill->Object().Get<Panel>()->SetStyle(isFull ? "barFull" : "barFill");
  finishedFrame->SetActive(mission_ && isFull);
  claimButton->Object().SetActive(mission_ && isFull);
  skipButton->Object().SetActive(mission_ && !mission_->IsFinished());
  completedIcon->SetActive(!mission_);
  skipRewardLoading->SetActive(!payment_->CanPay(Price::Tickets(1)) &&
                               !payment_->CanPay(Price::Ad(skipButton->placement)));
}

void DailyMissionRewardPanelController::Show(std::unique_ptr<DailyBonusReward> reward, int count, int target) {
  if (reward_) reward_->GetView().Object().Destroy();
  reward_ = std::move(reward);
  reward_->GetView().Object().SetParent(&*rewardParent, SceneObject::Keep::LocalPose);
  slider->SetRange(0, static_cast<float>(target));
  slider->SetValue(static_cast<float>(count));
  SetCount(count);
}

void DailyMissionRewardPanelController::SetCount(int count) {
  count_ = std::min(count, static_cast<int>(slider->max));
  progressCounter->SetText(fmt::format("{} / {}", count_, slider->max));
  description->SetText(WithValues(texts_->MissionsToGo(), std::to_string(Target() - count_)));  // more than are listed
}

void DailyMissionRewardPanelController::OnUpdate() {
  RunTo(*slider, static_cast<float>(count_), clock_.DeltaTime());
}
