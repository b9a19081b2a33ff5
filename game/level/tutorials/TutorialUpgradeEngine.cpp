#include "game/level/tutorials/TutorialUpgradeEngine.h"

#include "game/basics/core/OneTimeInitialize.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/ground/TutorialPath.h"
#include "game/level/hints/Hints.h"
#include "game/level/hints/TutorialScreen.h"
#include "game/level/tutorials/TutorialOrder.h"
#include "game/level/tutorials/UpgradeLesson.h"

namespace {

class TutorialUpgradeEngineImpl final : public TutorialUpgradeEngine, public Tutorial, public Initializable {
 public:
  TutorialUpgradeEngineImpl(NotEnoughPowerIndicationController& indication, TutorialPathController& path,
                            TutorialScreenController& tutorial, TutorialOrder& order, UpgradeLesson& lesson,
                            ScreensProxy& screens, OneTimeInitialize& marks, WaitingView& waiting,
                            ILocalizedGame& texts)
      : indication_(indication),
        path_(path),
        tutorial_(tutorial),
        order_(order),
        lesson_(lesson),
        screens_(screens),
        marks_(marks),
        waiting_(waiting),
        texts_(texts) {}

  void Initialize() override {
    isPassed_ = marks_.CheckInitialized(OneTimeStep::EngineLesson);
    if (isPassed_) return;
    subscriptions_.On(indication_.OnIndicationShown, [this] {
      subscriptions_.Clear();
      isActive_ = true;
      waiting_.StartRoutine(UpgradeGuide());
    });
  }
  bool IsPassed() const override { return isPassed_; }
  bool IsActive() const override { return isActive_; }
  void Start() override { canStart_ = true; }

 private:
  Routine UpgradeGuide() {
    order_.TryShow(*this);
    co_await Until([this] { return canStart_; });
    path_.PathToUpgrade();
    subscriptions_.On(screens_.OnScreenShowEvent, [this] { tutorial_.HideText(); });
    subscriptions_.On(screens_.OnAllScreenHidden, [this] { tutorial_.SetText(texts_.TutorialUpgradeEngineText()); });
    if (!screens_.IsScreenShown()) tutorial_.SetText(texts_.TutorialUpgradeEngineText());

    co_await Until([this] { return lesson_.IsScreenOpen(); });
    subscriptions_.Clear();
    tutorial_.HideText();
    path_.RemovePathTo(DestinationPriority::Upgrade);
    lesson_.Begin();
    co_await lesson_.Teach(UpgradeType::Engine);
    lesson_.End();
    marks_.SetInitialized(OneTimeStep::EngineLesson);
    isPassed_ = true;
    isActive_ = false;
    OnTutorialEnded.Raise();
  }

  NotEnoughPowerIndicationController& indication_;
  TutorialPathController& path_;
  TutorialScreenController& tutorial_;
  TutorialOrder& order_;
  UpgradeLesson& lesson_;
  ScreensProxy& screens_;
  OneTimeInitialize& marks_;
  WaitingView& waiting_;
  ILocalizedGame& texts_;
  bool isPassed_ = false, isActive_ = false;
  bool canStart_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindTutorialUpgradeEngine(Container& container) {
  container.Single<TutorialUpgradeEngineImpl>().As<TutorialUpgradeEngine, Tutorial>();
}
