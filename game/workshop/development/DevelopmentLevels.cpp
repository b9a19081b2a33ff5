#include <fmt/format.h>

#include "game/basics/core/Player.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/level/boosters/BoostersTimeInfo.h"
#include "game/level/travel/LevelProgressController.h"
#include "game/wardrobe/garage/PartsTimeInfo.h"
#include "game/workshop/development/DevelopmentPanel.h"
#include "game/workshop/development/LevelChanger.h"

namespace {

constexpr int LevelSteps[] = {-100, -10, -1, 1, 10, 100};
constexpr int SecondsBeforeChange = 2;
constexpr int SecondsTold = 3;  // with the loading of the level

class DevelopmentLevels final : public Initializable {
 public:
  DevelopmentLevels(DevelopmentLevelsReferenceHolder& parts, DevelopmentPanelReferenceHolder& panel,
                    PelloramLevelChangerProxy& levels, LevelProgressController& progress, Player& properties,
                    KeyValueStore& store, BoostersTimeInfo& boosters, PartsTimeInfo& partsOnTrial, WaitingView& waiting)
      : parts_(parts),
        panel_(panel),
        levels_(levels),
        progress_(progress),
        properties_(properties),
        store_(store),
        boosters_(boosters),
        partsOnTrial_(partsOnTrial),
        waiting_(waiting) {}

  void Initialize() override {
    selected_ = CurrentLevel();
    parts_.levelText->SetText(fmt::format("Current level: {} from {}.", selected_, levels_.AllLevels()));
    ShowIdle();
    for (std::size_t i = 0; i < std::size(LevelSteps); ++i) {
      subscriptions_.On(parts_.levelButtons[i]->OnClick, [this, i] {
        selected_ += LevelSteps[i];
        waiting_.StopRoutine(changing_);
        changing_ = waiting_.StartRoutine(WaitUntilChangingLevel());
      });
    }
    subscriptions_.On(parts_.unlockButton->OnClick, [this] {
      if (!progress_.LevelPassed()) progress_.ActiveNextLevel();
    });
    subscriptions_.On(panel_.restartButton->OnClick, [this] { levels_.RestartScene(); });
    // Vehicles, parts, clothes and missions stay: they have files of their own. So the player isn't a new one, and gets
    // upgrades and coins as one of an old installation does (Migration.h).
    subscriptions_.On(parts_.clearButton->OnClick, [this] {
      store_.DeleteAll();
      boosters_.ClearData();
      partsOnTrial_.ClearData();
      levels_.RestartScene();
    });
  }

 private:
  int CurrentLevel() const { return properties_.LevelIndex() + 1; }
  void ShowIdle() { panel_.status->SetText("Status: Idle"); }

  Routine WaitUntilChangingLevel() {
    if (selected_ == CurrentLevel()) {
      ShowIdle();
      co_return;
    }
    selected_ = std::max(selected_, 1);
    for (int left = SecondsBeforeChange; left > 0; --left) {
      panel_.status->SetText(
          fmt::format("Status: Changing to Level {} ({}) in {} seconds", selected_, left, SecondsTold));
      co_await Seconds(1);
    }
    levels_.ChangeLevel(selected_);
    levels_.RestartScene();
  }

  DevelopmentLevelsReferenceHolder& parts_;
  DevelopmentPanelReferenceHolder& panel_;
  PelloramLevelChangerProxy& levels_;
  LevelProgressController& progress_;
  Player& properties_;
  KeyValueStore& store_;
  BoostersTimeInfo& boosters_;
  PartsTimeInfo& partsOnTrial_;
  WaitingView& waiting_;
  int selected_ = 0;  // counted from 1
  RoutineId changing_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDevelopmentLevels(Container& container) {
  container.Single<DevelopmentLevels>();
}
