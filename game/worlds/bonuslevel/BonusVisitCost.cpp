#include "game/worlds/bonuslevel/BonusVisitCost.h"

#include "game/basics/core/SavedData.h"
#include "game/basics/payment/CounterWait.h"
#include "game/basics/services/AdsManager.h"
#include "game/basics/start/GameSceneLoad.h"
#include "game/journey/bonusvisit/BonusVisitProperties.h"
#include "game/journey/rewards/OwedPrizes.h"

namespace {

class BonusVisitCostImpl final : public BonusVisitCost, public Initializable {
 public:
  BonusVisitCostImpl(GameSceneLoad& scenes, BonusVisitProperties& visits, CounterWait& wallet, PelloramAdsManager& ads,
                     OwedPrizes& owed, SavedData& saved)
      : scenes_(scenes), visits_(visits), wallet_(wallet), ads_(ads), owed_(owed), saved_(saved) {}

  void Initialize() override {
    subscriptions_.On(wallet_.OnTicketValueChanged, [this](double change) { Owe(-change); });
    subscriptions_.On(ads_.OnRewardedShownEvent, [this](bool watched) { Owe(watched ? 1 : 0); });
  }

  void Settle() override {
    if (std::exchange(isSettled_, true)) return;
    if (scenes_.LastBonusSceneLoadSource() == BonusSceneLoadSource::Button) visits_.IsBonusLevelOwed.Set(false);
    for (const OwedPrize& prize : owed_.All()) {
      if (prize.type == DailyBonusRewardType::Tickets && prize.kind == OwedPrize::SpentOnVisit) owed_.Remove(prize);
    }
    saved_.SaveSoon();
  }

 private:
  void Owe(double tickets) {
    if (tickets <= 0 || isSettled_) return;
    owed_.Add({DailyBonusRewardType::Tickets, OwedPrize::SpentOnVisit, std::llrint(tickets)});
  }

  GameSceneLoad& scenes_;
  BonusVisitProperties& visits_;
  CounterWait& wallet_;
  PelloramAdsManager& ads_;
  OwedPrizes& owed_;
  SavedData& saved_;
  bool isSettled_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBonusVisitCost(Container& container) {
  container.Single<BonusVisitCostImpl>().As<BonusVisitCost>();
}
