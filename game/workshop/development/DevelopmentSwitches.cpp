#include "engine/ui/Canvas.h"
#include "game/basics/ui/GameScreen.h"
#include "game/basics/ui/Toggle.h"
#include "game/workshop/development/DevelopmentPanel.h"

void SetUpSwitch(SceneObject& object, Subscriptions& subscriptions, PelloramPluginProperties::Switch<bool>& kept,
                 const char* textWhenOn, const char* textWhenOff, std::function<void(bool)> apply) {
  Label& label = *object.Find("Text")->Get<Label>();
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

/// Below the main canvas: what can be hidden to see the level alone.
constexpr std::string_view HiddenScreens[] = {"Area/Hud", "Area/BoosterContinueScreen", "BoosterGetScreen",
                                              "CarPartSaveScreen"};

class DevelopmentSwitches final : public Initializable, public LateTickable {
 public:
  DevelopmentSwitches(DevelopmentPanelReferenceHolder& parts, PelloramPluginProperties& switches,
                      CustomGameScreenReferenceHolder& display)
      : parts_(parts), switches_(switches), display_(display) {}

  void Initialize() override {
    SetUpSwitch(*parts_.adsSwitch, subscriptions_, switches_.AdsDisabled, "Ads are now disabled", "Ads are now enabled",
                [](bool) {});
    SetUpSwitch(*parts_.ratesSwitch, subscriptions_, switches_.FPSEnable, "DISABLE FPS", "ENABLE FPS",
                [this](bool on) { parts_.rates->SetActive(on); });
    parts_.transparentButton->SetActive(switches_.TransparentButtonsEnabled());
    if (!switches_.UIHiderActive()) return;
    const SceneObject& canvas = display_.Object().GetScene().FindFirst<Canvas>(true)->Object();
    for (const std::string_view name : HiddenScreens) {
      SceneObject& screen = *canvas.Find(name);
      auto* group = screen.Get<CanvasGroup>();
      hidden_.push_back(group ? group : &screen.Add<CanvasGroup>());
    }
  }
  /// After popups have faded in.
  void LateTick() override {
    for (CanvasGroup* group : hidden_) {
      group->alpha = 0;
      group->interactable = group->blocksPointer = false;
    }
  }

 private:
  DevelopmentPanelReferenceHolder& parts_;
  PelloramPluginProperties& switches_;
  CustomGameScreenReferenceHolder& display_;
  std::vector<CanvasGroup*> hidden_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDevelopmentSwitches(Container& container) {
  container.Single<DevelopmentSwitches>();
}
