#include <fmt/format.h>

#include "game/basics/core/RoutineHosts.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/basics/ui/Toggle.h"
#include "game/workshop/development/DevelopmentPanel.h"
#include "game/workshop/development/LevelChanger.h"

namespace {

constexpr int RestartSeconds = 3;
constexpr int HighestCutLevel = 3;

/// A switch that shows two more buttons while it is on, and then a number that they change.
void SetUpDoubleButtons(SceneObject& row, Subscriptions& subscriptions, PelloramPluginProperties::Switch<bool>& kept,
                        const char* title, const std::function<std::string()>& text,
                        const std::function<void(int)>& step) {
  Label& label = SceneObjectExtensions::RequireChildAndComponent<Label>(&row, "Switch/Text");
  SceneObject& increase = SceneObjectExtensions::RequireChild(&row, "Increase");
  SceneObject& decrease = SceneObjectExtensions::RequireChild(&row, "Decrease");
  SetUpSwitch(SceneObjectExtensions::RequireChild(&row, "Switch"), subscriptions, kept, "", title,
              [=, &label, &increase, &decrease](bool on) {
                increase.SetActive(on);
                decrease.SetActive(on);
                if (on) label.SetText(text());
              });
  const auto change = [=, &label](int by) {
    step(by);
    label.SetText(text());
  };
  subscriptions.On(increase.Get<Button>()->OnClick, [change] { change(1); });
  subscriptions.On(decrease.Get<Button>()->OnClick, [change] { change(-1); });
}

/// The looks of cubes start so many places further on; with a new index the level begins anew after three seconds.
class CubePlugins final : public Initializable {
 public:
  CubePlugins(CubePluginsReferenceHolder& parts, DevelopmentPanelReferenceHolder& panel,
              PelloramPluginProperties& switches, PelloramLevelChangerProxy& changer, WaitingView& waiting)
      : parts_(parts), panel_(panel), switches_(switches), changer_(changer), waiting_(waiting) {}

  void Initialize() override {
    index_ = switches_.AdjustmentTextureIndex();
    SetUpDoubleButtons(
        *parts_.colourRow, subscriptions_, switches_.ColorCubesActive, "Enable custom color of cubes",
        [this] { return fmt::format("Color of cubes: {}", index_); },
        [this](int by) { SetIndex(std::max(0, index_ + by)); });
    subscriptions_.On(parts_.colourRow->GetInChildren<ToggleComponent>(true)->ChangedToggle, [this](bool on) {
      if (!on) SetIndex(0);
    });
    SetUpDoubleButtons(
        *parts_.powerRow, subscriptions_, switches_.CubePowerActive, "Enable custom power of cube",
        [this] { return fmt::format("Power of cube: {}", switches_.CutLevel()); },
        [this](int by) { switches_.CutLevel.Set(std::clamp(switches_.CutLevel() + by, 0, HighestCutLevel)); });
  }

 private:
  void SetIndex(int index) {
    if (std::exchange(index_, index) == index) return;
    waiting_.StopRoutine(countdown_);
    panel_.status->SetText("");
    if (index_ != switches_.AdjustmentTextureIndex()) countdown_ = waiting_.StartRoutine(Restart());
  }
  Routine Restart() {
    for (int left = RestartSeconds; left > 0; --left) {
      panel_.status->SetText(fmt::format("Status: Changing to {} color through {} seconds.", index_, left));
      co_await Seconds(1);
    }
    switches_.AdjustmentTextureIndex.Set(index_);
    changer_.RestartScene();
  }

  CubePluginsReferenceHolder& parts_;
  DevelopmentPanelReferenceHolder& panel_;
  PelloramPluginProperties& switches_;
  PelloramLevelChangerProxy& changer_;
  WaitingView& waiting_;
  int index_ = 0;
  RoutineId countdown_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindCubePlugins(Container& container) {
  container.Single<CubePlugins>();
}
