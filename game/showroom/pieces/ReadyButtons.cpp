#include "game/showroom/pieces/ReadyButtons.h"

#include "engine/base/Log.h"
#include "game/basics/core/TextExtensions.h"
#include "game/basics/services/AdsManager.h"

namespace {

class ButtonHelperImpl final : public ButtonHelper {
 public:
  explicit ButtonHelperImpl(PelloramAdsManager& ads) : ads_(ads) {
    subscriptions_.On(ads_.OnRewardedAdAvailabilityChangedEvent, [this](bool available) {
      std::erase_if(statuses_, [](const auto& entry) { return !entry.first; });
      for (auto& [button, status] : statuses_) {
        if (!status.isRewardButton) continue;
        status.reward = available;
        Apply(*button, status);
      }
    });
  }

  void SubRewardBtnToAvailability(Button& button) override {
    Status& status = StatusOf(button);
    if (status.isRewardButton) {
      LogError("Reward button already subbed to ad availability");
      return;
    }
    status.isRewardButton = true;
    status.reward = ads_.RewardedIsLoaded();
    Apply(button, status);
  }
  void UnsubRewardFromAvailability(Button& button) override { StatusOf(button).isRewardButton = false; }
  void SetExternalStatus(Button& button, bool active) override {
    Status& status = StatusOf(button);
    status.external = active;
    Apply(button, status);
  }

 private:
  struct Status {
    bool isRewardButton = false;
    bool reward = true;    // an ad is there
    bool external = true;  // the screen allows it
  };
  Status& StatusOf(Button& button) {
    for (auto& [known, status] : statuses_) {
      if (known && known.Get() == &button) return status;
    }
    return statuses_.emplace_back(button, Status{}).second;
  }
  static void Apply(Button& button, const Status& status) {
    button.SetInteractable(status.reward && status.external);
    for (SceneObject& child : button.Object().Children()) {
      if (Label* text = child.Get<Label>()) TextExtensions::Interactable(*text, button.interactable);
    }
  }

  PelloramAdsManager& ads_;
  std::vector<std::pair<Ref<Button>, Status>> statuses_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindButtonHelper(Container& container) {
  container.Single<ButtonHelperImpl>().As<ButtonHelper>();
}

void MultiImageButton::OnEnable() {
  from_ = goal_ = Goal();
  Paint(goal_);
}

void MultiImageButton::OnUpdate() {
  if (const Colour goal = Goal(); goal != goal_) {
    from_ = now_;
    goal_ = goal;
    since_ = clock_.RealTime();
  }
  if (now_ == goal_) return;
  const double share = fadeDuration > 0 ? (clock_.RealTime() - since_) / static_cast<double>(fadeDuration) : 1;
  Paint(share < 1 ? Mix(from_, goal_, static_cast<float>(share)) : goal_);
}

Colour MultiImageButton::Goal() const {
  const Button& button = *Object().Get<Button>();
  return !button.interactable ? disabledColor : button.IsPressed() ? pressedColor : normalColor;
}

void MultiImageButton::Paint(Colour colour) {
  now_ = colour;
  for (const Ref<SceneObject>& object : graphics) object->Get<Graphic>()->SetColour(colour);
}

void VersionComponent::OnStart() {
  Object().Get<Label>()->SetText("v" + application_->version);
}
