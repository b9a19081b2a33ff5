#include "engine/ui/Canvas.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/basics/ui/ScreenFitting.h"
#include "game/basics/ui/Toggle.h"
#include "game/workshop/development/DevelopmentPanel.h"

void SetUpSwitch(SceneObject& object, Subscriptions& subscriptions, PelloramPluginProperties::Switch<bool>& kept,
                 const char* textWhenOn, const char* textWhenOff, std::function<void(bool)> apply) {
  Label& label = SceneObjectExtensions::RequireChildAndComponent<Label>(&object, "Text");
  ToggleComponent& toggle = *object.GetInChildren<ToggleComponent>(true);
  const auto show = [=, &label](bool on) {
    label.SetText(on ? textWhenOn : textWhenOff);
    apply(on);
  };
  toggle.SetActiveState(kept());
  show(kept());
  subscriptions.On(toggle.ChangedToggle, [&kept, show](bool on) {
    kept.Set(on);
    show(on);
  });
}

namespace {

class DevelopmentSwitches final : public Initializable, public LateTickable {
 public:
  DevelopmentSwitches(DevelopmentSwitchesReferenceHolder& parts, PelloramPluginProperties& switches, Scene& scene)
      : parts_(parts), switches_(switches), scene_(scene) {}

  void Initialize() override {
    SetUpSwitch(*parts_.adsSwitch, subscriptions_, switches_.AdsDisabled, "Ads are now disabled", "Ads are now enabled",
                [](bool) {});
    SetUpSwitch(*parts_.ratesSwitch, subscriptions_, switches_.FPSEnable, "DISABLE FPS", "ENABLE FPS",
                [this](bool on) { parts_.rates->SetActive(on); });
    SetUpSwitch(*parts_.transparentSwitch, subscriptions_, switches_.TransparentButtonsEnabled,
                "Disable transparent buttons", "Enable transparent buttons",
                [this](bool on) { parts_.transparentButton->SetActive(on); });
    SetUpSwitch(*parts_.displaySwitch, subscriptions_, switches_.UIHiderActive, "Enable UI", "Disable UI",
                [this](bool on) { on ? Hide() : ShowAgain(); });
  }
  /// After popups have faded in.
  void LateTick() override {
    for (CanvasGroup* group : hidden_) {
      group->alpha = 0;
      group->interactable = group->blocksPointer = false;
    }
  }

 private:
  void Hide() {
    for (HideableScreen* screen : scene_.FindFirst<Canvas>(true)->Object().GetAllInChildren<HideableScreen>(true)) {
      hidden_.push_back(screen->Object().Get<CanvasGroup>());
    }
  }
  void ShowAgain() {
    for (CanvasGroup* group : std::exchange(hidden_, {})) {
      group->alpha = 1;
      group->interactable = group->blocksPointer = true;
    }
  }

  DevelopmentSwitchesReferenceHolder& parts_;
  PelloramPluginProperties& switches_;
  Scene& scene_;
  std::vector<CanvasGroup*> hidden_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDevelopmentSwitches(Container& container) {
  container.Single<DevelopmentSwitches>();
}
