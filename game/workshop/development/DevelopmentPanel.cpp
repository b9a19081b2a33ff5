#include "game/workshop/development/DevelopmentPanel.h"

#include "engine/scene/Device.h"
#include "engine/scene/MotionSensor.h"
#include "engine/ui/UiSystem.h"
#include "game/basics/sounds/HapticService.h"
#include "game/workshop/development/ShakeDetector.h"

namespace {

constexpr int ControlD = 'D' - '@';  // what the key sends while Ctrl is held

class DevelopmentPanelImpl final : public Initializable, public Disposable, public Tickable, private KeyHandler {
 public:
  DevelopmentPanelImpl(DevelopmentPanelReferenceHolder& parts, UiSystem& ui, HapticService& haptics, Device& device)
      : parts_(parts), ui_(ui), haptics_(haptics), motion_(dynamic_cast<MotionSensor*>(&device)) {}

  void Initialize() override {
    ui_.Add(static_cast<KeyHandler&>(*this));
    for (Button* button : parts_.overlay->GetAllInChildren<Button>(true)) {
      subscriptions_.On(button->OnClick, [this] { haptics_.Click(); });
    }
    subscriptions_.On(parts_.backButton->OnClick, [this] { parts_.overlay->SetActive(false); });
  }
  void Dispose() override { ui_.Remove(static_cast<KeyHandler&>(*this)); }
  void Tick() override {
    if (motion_ && shakes_.Feel(motion_->Acceleration())) ShowOrHide();
  }

 private:
  bool Key(int key, bool down) override {
    if (key != ControlD || !down) return false;
    ShowOrHide();
    return true;
  }
  void ShowOrHide() { parts_.overlay->SetActive(!parts_.overlay->IsActive()); }

  DevelopmentPanelReferenceHolder& parts_;
  UiSystem& ui_;
  HapticService& haptics_;
  MotionSensor* motion_;  // not every device has one
  ShakeDetector shakes_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDevelopmentPanel(Container& container) {
  container.Single<DevelopmentPanelImpl>();
}
