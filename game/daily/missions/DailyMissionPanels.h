#pragma once
#include <memory>

#include "engine/base/Tween.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/daily/missions/DailyMission.h"

class ILocalizedGame;

/// A mission on its screen: how far it is, what it pays, and the button that claims or skips it. Templates:
/// missions/easyPanel and hardPanel.
class DailyMissionPanelController final : public Component {
 public:
  DailyMissionPanelController(Tweens& tweens, Clock& clock, Lazy<ILocalizedGame> texts, Lazy<Payment> payment)
      : tweens_(tweens), clock_(clock), texts_(texts), payment_(payment) {}

  Ref<Label> description, progressCounter;
  Ref<Slider> slider;
  Ref<SceneObject> rewardParent;
  Ref<TicketsButton> skipButton;       // for a ticket or an ad
  Ref<SceneObject> skipRewardLoading;  // there is neither yet
  Ref<Button> claimButton;
  Ref<Label> claimText;
  Ref<SceneObject> finishedFrame;  // shines as long as it can be claimed
  Ref<SceneObject> completedIcon;  // its prize has been taken
  FIELDS(description, progressCounter, slider, rewardParent, skipButton, skipRewardLoading, claimButton, claimText,
         finishedFrame, completedIcon)

  Event<> OnFinished;  // its bar has just filled up

  /// Follows the mission until that leaves. `reward` is what it pays.
  void Show(const DailyMission& mission, std::unique_ptr<DailyBonusReward> reward);
  /// Null once it has left.
  const DailyMission* Mission() const { return mission_; }
  DailyBonusReward& Reward() const { return *reward_; }
  /// The mission leaves: the player has its prize.
  void Complete();
  /// Its buttons are grey while the prize of another one is shown.
  void SetLocked(bool locked);

  void OnUpdate() override;
  void OnDestroy() override { subscriptions_.Clear(); }

 private:
  void ShowCount();
  void ShowButtons();

  Tweens& tweens_;
  Clock& clock_;
  Lazy<ILocalizedGame> texts_;
  Lazy<Payment> payment_;
  const DailyMission* mission_ = nullptr;
  DailyMission shown_;
  SellingFace claimFace_;
  std::unique_ptr<DailyBonusReward> reward_;
  Subscriptions subscriptions_;
};

/// The prize for finishing many missions, and how many it still takes. Template: missions/mainPrize.
class DailyMissionRewardPanelController final : public Component {
 public:
  DailyMissionRewardPanelController(Clock& clock, Lazy<ILocalizedGame> texts) : clock_(clock), texts_(texts) {}

  Ref<Label> progressCounter, description;
  Ref<Slider> slider;
  Ref<SceneObject> rewardParent;
  FIELDS(progressCounter, description, slider, rewardParent)

  void Show(std::unique_ptr<DailyBonusReward> reward, int count, int target);
  DailyBonusReward& Reward() const { return *reward_; }
  int Target() const { return static_cast<int>(slider->max); }
  /// The bar runs up to it.
  void SetCount(int count);
  bool IsRunning() const { return slider->value != static_cast<float>(count_); }

  void OnUpdate() override;

 private:
  Clock& clock_;
  Lazy<ILocalizedGame> texts_;
  std::unique_ptr<DailyBonusReward> reward_;
  int count_ = 0;
};
