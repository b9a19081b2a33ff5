#include "game/tutorials/TutorialFTUE.h"

#include "game/boosters/BoostersController.h"
#include "game/camera/TutorialCameraFocus.h"
#include "game/core/OneTimeInitialize.h"
#include "game/core/RoutineHosts.h"
#include "game/selling/RewardCoinsHandler.h"
#include "game/tutorials/TutorialOrder.h"
#include "game/tutorials/TutorialPath.h"
#include "game/tutorials/UpgradeLesson.h"

namespace {
constexpr std::string_view CoinsCollected = "TutorialStarted";  // suffix of the mark while the guide goes on from there
constexpr UpgradeType GuidedLines[] = {UpgradeType::Wheels, UpgradeType::FuelTank, UpgradeType::Blade};
constexpr int GuidedUpgrades = 2;  // of each line
}  // namespace

class TutorialFTUEImpl final : public TutorialFTUE, public Tutorial, public Initializable {
 public:
  TutorialFTUEImpl(TutorialPathController& path, TutorialCameraFocus& focus, TutorialOrder& order,
                   OneTimeInitialize& marks, WaitingView& waiting, RewardCoinsHandler& coins, UpgradeLesson& lesson,
                   UpgradeScreenController& screen, BoostersController& boosters)
      : path_(path),
        focus_(focus),
        order_(order),
        marks_(marks),
        waiting_(waiting),
        coins_(coins),
        lesson_(lesson),
        screen_(screen),
        boosters_(boosters) {}

  void Initialize() override {
    isPassed_ = marks_.CheckInitialized<TutorialFTUEImpl>() || OwnsEverything();
    if (isPassed_) return;
    subscriptions_.On(screen_.OnScreenShown, [this] {
      path_.RemovePathTo(DestinationPriority::Upgrade);
      focus_.HideTutorial(DestinationPriority::Upgrade);
    });
    if (marks_.CheckInitialized<TutorialFTUEImpl>(CoinsCollected)) {
      LeadToUpgrade();
    } else {
      subscriptions_.On(coins_.HeapAmountChanged, this, &TutorialFTUEImpl::HeapChanged);
      if (coins_.HipAmount() > 0) HeapChanged(coins_.HipAmount());
    }
    waiting_.StartRoutine(UpgradeGuide());
  }
  bool IsPassed() const override { return isPassed_; }
  void Start() override { canStart_ = true; }

 private:
  bool OwnsEverything() const {
    return boosters_.CheckIAPActiveBooster(BoosterType::AllBoosters) &&
           boosters_.CheckIAPActiveBooster(BoosterType::MaxSpeed);
  }

  /// There is no pile before the first sale.
  void HeapChanged(int amount) {
    if (amount > 0) return path_.PathToCoins();
    subscriptions_.Off(coins_.HeapAmountChanged);
    path_.RemovePathTo(DestinationPriority::Coins);
    if (isPassed_) return;
    focus_.FocusOnUpgrade();
    marks_.SetInitialized<TutorialFTUEImpl>(CoinsCollected);
    LeadToUpgrade();
  }
  void LeadToUpgrade() {
    if (OwnsEverything()) return;
    path_.PathToSell();
    path_.PathToUpgrade();
  }

  Routine UpgradeGuide() {
    order_.TryShow(*this);
    co_await Until([this] { return canStart_ && lesson_.IsScreenOpen(); });
    if (!OwnsEverything()) {
      lesson_.Begin();
      for (const UpgradeType line : GuidedLines) co_await lesson_.Upgrade(line, GuidedUpgrades);
      lesson_.End();
    }
    isPassed_ = true;
    marks_.SetInitialized<TutorialFTUEImpl>();
    marks_.SetInitialized<TutorialFTUEImpl>(CoinsCollected, false);
    OnTutorialEnded.Raise();
  }

  TutorialPathController& path_;
  TutorialCameraFocus& focus_;
  TutorialOrder& order_;
  OneTimeInitialize& marks_;
  WaitingView& waiting_;
  RewardCoinsHandler& coins_;
  UpgradeLesson& lesson_;
  UpgradeScreenController& screen_;
  BoostersController& boosters_;
  bool isPassed_ = false;
  bool canStart_ = false;
  Subscriptions subscriptions_;
};

void BindTutorialFTUE(Container& container) {
  container.Single<TutorialFTUEImpl>().As<TutorialFTUE, Tutorial>();
}
