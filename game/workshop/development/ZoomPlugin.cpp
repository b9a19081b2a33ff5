#include <fmt/format.h>

#include "game/basics/core/SceneObjectExtensions.h"
#include "game/level/camera/CameraFollow.h"
#include "game/workshop/development/DevelopmentPanel.h"

namespace {

constexpr float OpenRow = 750, ClosedRow = 150;  // units high

std::string SliderText(float value) {
  if (value < 1) return fmt::format("{:.2f}", value);
  return value > 1 && value < 100 ? fmt::format("{:.1f}", value) : fmt::format("{:.0f}", value);
}

class ZoomPlugin final : public Initializable {
 public:
  ZoomPlugin(ZoomReferenceHolder& parts, PelloramPluginProperties& switches, CameraFollow& camera)
      : parts_(parts), switches_(switches), camera_(camera) {}

  void Initialize() override {
    PelloramPluginProperties::Switch<float>* values[] = {&switches_.ZoomMaxHeight, &switches_.ZoomMaxAngle,
                                                         &switches_.ZoomHeightRate, &switches_.ZoomRotateRate};
    for (std::size_t i = 0; i < parts_.sliders.size(); ++i) {
      Slider& slider = *parts_.sliders[i];
      Label& text = SceneObjectExtensions::RequireChildAndComponent<Label>(&slider.Object(), "Value");
      const auto show = [this, &text, kept = values[i]](float value) {
        text.SetText(SliderText(value));
        kept->Set(value);
        Apply();
      };
      slider.SetValue((*values[i])());
      show(slider.value);
      subscriptions_.On(slider.OnValueChanged, show);
    }
    subscriptions_.On(parts_.viewScaler->OnValueChanged, [this] { Apply(); });
    subscriptions_.On(parts_.viewScaler->OnPointerDownEvent, [this] { parts_.background->SetActive(true); });
    subscriptions_.On(parts_.viewScaler->OnPointerUpEvent, [this] { parts_.background->SetActive(false); });
    subscriptions_.On(camera_.OnPlayerIsBase, [this] { ShowScaler(); });
    subscriptions_.On(camera_.OnPlayerIsPlaying, [this] { ShowScaler(); });
    SetUpSwitch(*parts_.zoomSwitch, subscriptions_, switches_.ZoomPluginEnable, "Disable zoom plugin",
                "Enable zoom plugin", [this](bool on) {
                  parts_.zoomRow->SetSize({parts_.zoomRow->size.x, on ? OpenRow : ClosedRow});
                  for (const Ref<Slider>& slider : parts_.sliders) slider->Object().SetActive(on);
                  ShowScaler();
                  Apply();
                });
  }

 private:
  void ShowScaler() { parts_.viewScaler->Object().SetActive(switches_.ZoomPluginEnable() && !camera_.PlayerIsBase()); }
  void Apply() { camera_.SetScale(parts_.viewScaler->Share()); }

  ZoomReferenceHolder& parts_;
  PelloramPluginProperties& switches_;
  CameraFollow& camera_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindZoomPlugin(Container& container) {
  container.Single<ZoomPlugin>();
}
