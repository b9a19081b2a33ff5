#include "game/levelflow/LevelEnd.h"

#include "engine/scene/ObjectTweens.h"
#include "game/core/GameProperties.h"
#include "game/core/GameSceneLoad.h"
#include "game/core/RoutineHosts.h"
#include "game/core/SavedData.h"
#include "game/field/LevelProgressController.h"
#include "game/income/LevelEconomy.h"
#include "game/island/TravelHandler.h"
#include "game/localization/Texts.h"
#include "game/sounds/AudioHandler.h"
#include "game/ui/CounterWait.h"
#include "game/ui/PopupFrame.h"
#include "game/ui/Splash.h"

namespace {

constexpr double TitleSeconds = 2;

class LevelEndImpl final : public LevelEnd, public Initializable {
 public:
  LevelEndImpl(LevelProgressController& progress, LevelIncomeCalculator& income, CounterWait& wallet,
               LevelCompletedTitle& title, MapCollider& map, TravelHandler& travel, Splash& splash,
               GameSceneLoad& scenes, WaitingView& waiting, AudioHandler& audio, GameProperties& properties,
               SavedData& saved, ILocalizedGame& texts)
      : progress_(progress),
        income_(income),
        wallet_(wallet),
        title_(title),
        map_(map),
        travel_(travel),
        splash_(splash),
        scenes_(scenes),
        waiting_(waiting),
        audio_(audio),
        properties_(properties),
        saved_(saved) {
    title_.text->SetText(texts.LevelCompleted());
  }

  void Initialize() override {
    subscriptions_.On(progress_.OnLevelFinished, [this] {
      if (progress_.LevelPassed()) return;
      wallet_.IncreaseMoney(income_.GetLevelIncomeFromCompletedLevel());
      progress_.ActiveNextLevel();
      saved_.SaveSoon();
      waiting_.StartRoutine(ShowTitle());
    });
    subscriptions_.On(map_.OnCharacterEnter, [this] {
      if (progress_.LevelPassed() && !std::exchange(travels_, true)) TravelOn();
    });
  }

 private:
  Routine ShowTitle() {
    audio_.LevelCompletedScreenShown();
    PopupFrame::Show(title_.Object());
    co_await Seconds(TitleSeconds);
    PopupFrame::Hide(title_.Object());
  }

  void TravelOn() {
    travel_.LeaveCoreLevel();
    splash_.Show();
    const int next = properties_.LevelIndex() + 1;
    properties_.LevelIndex.Set(next);
    properties_.HighestAvailableLevelIndex.Set(std::max(next, properties_.HighestAvailableLevelIndex()));
    travel_.TravelCoreLevel(next);
    scenes_.LoadMainScene();
  }

  LevelProgressController& progress_;
  LevelIncomeCalculator& income_;
  CounterWait& wallet_;
  LevelCompletedTitle& title_;
  MapCollider& map_;
  TravelHandler& travel_;
  Splash& splash_;
  GameSceneLoad& scenes_;
  WaitingView& waiting_;
  AudioHandler& audio_;
  GameProperties& properties_;
  SavedData& saved_;
  bool travels_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindLevelEnd(Container& container) {
  container.Single<LevelEndImpl>().As<LevelEnd>();
}
