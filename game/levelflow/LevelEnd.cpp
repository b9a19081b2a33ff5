#include "game/levelflow/LevelEnd.h"

#include "engine/scene/ObjectTweens.h"
#include "game/core/RoutineHosts.h"
#include "game/core/SavedData.h"
#include "game/decoration/DecorationStarter.h"
#include "game/field/LevelProgressController.h"
#include "game/income/LevelEconomy.h"
#include "game/localization/Texts.h"
#include "game/sounds/AudioHandler.h"
#include "game/ui/CounterWait.h"
#include "game/ui/PopupFrame.h"

namespace {

constexpr double TitleSeconds = 2;

class LevelEndImpl final : public LevelEnd, public Initializable {
 public:
  LevelEndImpl(LevelProgressController& progress, DecorationStarter& decoration, LevelIncomeCalculator& income,
               CounterWait& wallet, LevelCompletedTitle& title, WaitingView& waiting, AudioHandler& audio,
               SavedData& saved, ILocalizedGame& texts)
      : progress_(progress),
        decoration_(decoration),
        income_(income),
        wallet_(wallet),
        title_(title),
        waiting_(waiting),
        audio_(audio),
        saved_(saved) {
    title_.text->SetText(texts.LevelCompleted());
  }

  void Initialize() override {
    subscriptions_.On(decoration_.OnFinishedDecoration, [this] {
      if (progress_.LevelPassed()) return;
      wallet_.IncreaseMoney(income_.GetLevelIncomeFromCompletedLevel());
      progress_.ActiveNextLevel();
      saved_.SaveSoon();
      waiting_.StartRoutine(ShowTitle());
    });
  }

 private:
  Routine ShowTitle() {
    audio_.LevelCompletedScreenShown();
    PopupFrame::Show(title_.Object());
    co_await Seconds(TitleSeconds);
    PopupFrame::Hide(title_.Object());
  }

  LevelProgressController& progress_;
  DecorationStarter& decoration_;
  LevelIncomeCalculator& income_;
  CounterWait& wallet_;
  LevelCompletedTitle& title_;
  WaitingView& waiting_;
  AudioHandler& audio_;
  SavedData& saved_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindLevelEnd(Container& container) {
  container.Single<LevelEndImpl>().As<LevelEnd>();
}
