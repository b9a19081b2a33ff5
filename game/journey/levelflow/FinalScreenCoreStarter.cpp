#include <cmath>

#include "game/basics/ui/Screen.h"
#include "game/journey/levelflow/FinalScreen.h"
#include "game/journey/map/MapTransition.h"
#include "game/journey/rewards/DailyBonusRewardFactory.h"
#include "game/level/camera/CameraFollow.h"
#include "game/level/decoration/DecorationStarter.h"
#include "game/level/income/LevelEconomy.h"
#include "game/level/travel/LevelProgressController.h"

namespace {

class FinalScreenCoreStarter final : public Initializable {
 public:
  FinalScreenCoreStarter(FinalScreenController& screen, DailyBonusRewardFactory& rewards, LevelIncomeCalculator& income,
                         DecorationStarter& decoration, LevelProgressController& progress, CameraFollow& camera,
                         MapTransitionController& map)
      : screen_(screen),
        rewards_(rewards),
        income_(income),
        decoration_(decoration),
        progress_(progress),
        camera_(camera),
        map_(map) {}

  void Initialize() override {
    const float coins = income_.GetLevelIncomeFromCompletedLevel();
    reward_ = rewards_.Coins(std::llrint(coins), DailyBonusRewardFactory::Tile::Big);
    subscriptions_.On(decoration_.OnFinishedDecoration, [this] {
      if (!progress_.LevelPassed()) screen_.Show({reward_.get()});
    });
    subscriptions_.On(screen_.OnRewardsGiven, [this] { progress_.ActiveNextLevel(); });
    subscriptions_.On(screen_.OnScreenHidden, [this] {
      camera_.UnFocus();
      map_.ShowMap();
    });
  }

 private:
  FinalScreenController& screen_;
  DailyBonusRewardFactory& rewards_;
  LevelIncomeCalculator& income_;
  DecorationStarter& decoration_;
  LevelProgressController& progress_;
  CameraFollow& camera_;
  MapTransitionController& map_;
  DailyBonusRewardFactory::Reward reward_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindFinalScreenCoreStarter(Container& container) {
  container.Single<FinalScreenCoreStarter>();
}
