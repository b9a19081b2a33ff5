#include "game/development/DevelopmentPanel.h"

#include "engine/ui/UiSystem.h"
#include "game/core/StartOptions.h"
#include "game/sounds/HapticService.h"

namespace {

constexpr int ControlD = 'D' - '@';  // what the key sends while Ctrl is held

class DevelopmentPanelImpl final : public Initializable, public Disposable, private KeyHandler {
 public:
  DevelopmentPanelImpl(DevelopmentPanelReferenceHolder& parts, UiSystem& ui, HapticService& haptics,
                       ApplicationEvents& application)
      : parts_(parts), ui_(ui), haptics_(haptics), application_(application) {}

  void Initialize() override {
    ui_.Add(static_cast<KeyHandler&>(*this));
    for (Button* button : parts_.overlay->GetAllInChildren<Button>(true)) {
      subscriptions_.On(button->OnClick, [this] { haptics_.Click(); });
    }
    subscriptions_.On(parts_.backButton->OnClick, [this] { parts_.overlay->SetActive(false); });
    // There are no missions yet whose data could be removed before.
    subscriptions_.On(parts_.missionsButton->OnClick, [this] { application_.OnQuit.Raise(); });
  }
  void Dispose() override { ui_.Remove(static_cast<KeyHandler&>(*this)); }

 private:
  void Key(int key, bool down) override {
    if (key == ControlD && down) parts_.overlay->SetActive(!parts_.overlay->IsActive());
  }

  DevelopmentPanelReferenceHolder& parts_;
  UiSystem& ui_;
  HapticService& haptics_;
  ApplicationEvents& application_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDevelopmentPanel(Container& container) {
  container.Single<DevelopmentPanelImpl>();
}
