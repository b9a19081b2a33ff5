#include "game/workshop/kit/MissionsScreen.h"

#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/CounterWait.h"
#include "game/basics/ui/FlightManager.h"
#include "game/workshop/kit/AdButton.h"
#include "game/workshop/kit/DailyMissions.h"

namespace Kit {
namespace {

constexpr Colour DoneDot{0.95f, 0.13f, 0.25f};

/// What differs between the kit's own missions and those in the game's money.
struct MissionTerms {
  const char* table;
  const char* skip;  // placement of ads
  bool isGames;      // tickets finish missions too, and the game's wallet gets the gems and coins
};
constexpr MissionTerms Own{"kitMissions", "ad_rewarded_skip_daily_mission", false};
constexpr MissionTerms Games{"kitGameMissions", "DAILY_MISSION_SKIP", true};
constexpr std::string_view Coins = "Coins";  // in place of a group of products

std::string GetMissionName(const ILocalizedGame& texts, int task, int target) {
  static constexpr const std::string& (ILocalizedGame::*all[])() const = {
      &ILocalizedGame::CompleteLevels,     &ILocalizedGame::CutDownCubes,        &ILocalizedGame::EarnCoins,
      &ILocalizedGame::UpgradeWheelsTimes, &ILocalizedGame::CompleteAllMissions, &ILocalizedGame::UpgradeTool,
      &ILocalizedGame::EarnGems,
  };
  static_assert(std::size(all) == KindsOfTasks);
  if (task < 0 || task >= KindsOfTasks) {
    throw std::out_of_range(fmt::format("Non-existent id: {}", task));
  }
  return WithValues((texts.*all[task])(), std::to_string(target));
}

class MissionsScreen final : public KitPopup, public Initializable, public Tickable {
 public:
  MissionsScreen(const MissionTerms& terms, DailyMissionsReferenceHolder& parts, DailyMissions& missions,
                 DayTimer& timer, Prizes& prizes, ProductsContainer& products, Payment& payment, CounterWait& wallet,
                 FlightManager& flights, PelloramAnalytics& analytics, ILocalizedGame& texts, AudioHandler& audio)
      : KitPopup(parts),
        terms_(terms),
        parts_(parts),
        missions_(missions),
        timer_(timer),
        prizes_(prizes),
        products_(products),
        payment_(payment),
        wallet_(wallet),
        flights_(flights),
        analytics_(analytics),
        texts_(texts),
        audio_(audio) {}

  void Initialize() override {
    offers_.resize(parts_.missionPanels.size() + 1);
    faces_.resize(offers_.size());
    for (std::size_t i = 0; i < offers_.size(); ++i) {
      const MissionPanelView& panel = PanelOf(i);
      subscriptions_.On(panel.claimButton->OnClick, [this, i] {
        audio_.Clicked();
        if (TaskOf(i).isComplete) Claim(i);
      });
      if (!terms_.isGames || panel.ticketPanel) {
        subscriptions_.On(panel.finishingMission->OnClick, [this, i] { Skip(i); });
      }
    }
    const auto nextDay = [this] { missions_.NextDay(); };
    if (auto* offer = parts_.resetMissionButton->Object().Get<TicketsButton>()) {
      subscriptions_.On(offer->OnGranted, nextDay);
    } else {
      reset_.emplace(payment_, "ad_rewarded_reset_daily_missions", *parts_.resetMissionButton, nextDay);
    }
    subscriptions_.On(missions_.OnNextDay, [this] { ChooseOffers(); });
    subscriptions_.On(missions_.OnChangedNumberOfMissions, [this] { Update(); });
    subscriptions_.On(payment_.OnChanged, [this] { Update(); });
    ChooseOffers();
  }
  void Tick() override { parts_.timer->SetText(timer_.TimeLeft()); }

 private:
  // 0 is the day with its prize for all, then come its missions.
  const MissionPanelView& PanelOf(std::size_t i) const {
    return i == 0 ? *parts_.missionPanelMainPrize : *parts_.missionPanels[i - 1];
  }
  MissionTask& TaskOf(std::size_t i) const {
    return i == 0 ? static_cast<MissionTask&>(missions_.Day()) : missions_.Day().missionsList.at(i - 1);
  }

  bool PaysCoins(const MissionTask& task) const { return terms_.isGames && task.groupId == Coins; }

  Prize TakenFrom(const MissionTask& task) const {
    const auto& all = products_.Products();
    const auto product = std::ranges::find(all, task.productId, &Product::id);
    return product == all.end() ? Gems(task) : Prize{&*product};
  }
  Prize Gems(const MissionTask& task) const { return {&products_.GemProduct(), task.rewardCount}; }

  void ChooseOffers() {
    for (std::size_t i = 0; i < offers_.size(); ++i) {
      const MissionTask& task = TaskOf(i);
      offers_[i] =
          task.isTaken ? TakenFrom(task) : prizes_.Choose({{task.productId}, {task.groupId}, task.rewardCount});
      PanelOf(i).prizePoint->Show(offers_[i]);
      PanelOf(i).prizePoint->gem->Get<Image>()->SetSprite(PaysCoins(task) ? "icons/coin" : "icons/gem");
      const int target = i == 0 ? 0 : missions_.Day().missionsList[i - 1].finishValue;
      PanelOf(i).missionName->SetText(GetMissionName(texts_, task.currencyId, target));
    }
    Update();
  }

  void Update() {
    const MissionForDay& day = missions_.Day();
    const bool hasTicket = terms_.isGames && payment_.CanPay(Price::Tickets(1));
    const bool hasAd = payment_.CanPay(Price::Ad(terms_.skip));
    for (std::size_t i = 0; i < offers_.size(); ++i) {
      const MissionPanelView& panel = PanelOf(i);
      if (i == 0) {
        panel.ShowState(day, day.umberAwardsReceived);
        continue;
      }
      const Mission& mission = day.missionsList[i - 1];
      panel.ShowState(mission);
      panel.text->SetText(terms_.isGames ? TextExtensions::KmbMaker(static_cast<float>(mission.currentValue),
                                                                    static_cast<float>(mission.finishValue))
                                         : fmt::format("{}/{}", mission.currentValue, mission.finishValue));
      panel.ticketPanel->SetActive(hasTicket);
      panel.adsPanelActive->SetActive(!hasTicket && hasAd);
      panel.adsPanelInactive->SetActive(!hasTicket && !hasAd);
      panel.finishingMission->SetInteractable(hasTicket || hasAd);
      faces_[i].Show(*panel.finishingMission->Object().Get<Panel>(), hasTicket || hasAd);
    }
    parts_.resetMissionButton->Object().SetActive(day.isTaken);
  }

  void Skip(std::size_t i) {
    if (!IsOpen()) return;
    audio_.Clicked();
    analytics_.Log(GameEvents::DailyMissionsSkipClicked, TaskOf(i).currentMissionName);
    const bool hasTicket = terms_.isGames && payment_.CanPay(Price::Tickets(1));
    payment_.Pay(hasTicket ? Price::Tickets(1) : Price::Ad(terms_.skip), [this, i] { Claim(i); });
  }

  /// The prize is the player's, and the mission is done with.
  void Claim(std::size_t i) {
    MissionTask& task = TaskOf(i);
    if (std::exchange(task.isTaken, true)) return;
    analytics_.Log(GameEvents::DailyMissionsClaimClicked, task.currentMissionName);
    // What two missions offer, or was won elsewhere meanwhile, comes as gems.
    const bool isProduct = offers_[i].gems == 0 && !products_.IsBought(*offers_[i].product);
    const Prize prize = isProduct ? offers_[i] : Gems(task);
    task.productId = isProduct ? prize.product->id : 0;  // it stays to be seen
    if (!isProduct) PanelOf(i).prizePoint->Show(prize);
    Pay(task, prize, PanelOf(i).prizePoint->Object());
    missions_.CountPrize();
    Update();
  }
  void Pay(const MissionTask& task, const Prize& prize, SceneObject& from) {
    if (!terms_.isGames || prize.gems == 0) return prizes_.Celebrate(prizes_.Pay(prize, task.rewardCount), from);
    const auto amount = static_cast<float>(prize.gems);
    if (PaysCoins(task)) {
      wallet_.IncreaseMoney(amount);
      flights_.Fly(FlightObjectType::Coins, from, std::min(prize.gems / 100, 50));
    } else {
      wallet_.IncreaseDiamonds(amount);
      flights_.Fly(FlightObjectType::Diamonds, from, prize.gems / 2);
    }
  }

  const MissionTerms& terms_;
  DailyMissionsReferenceHolder& parts_;
  DailyMissions& missions_;
  DayTimer& timer_;
  Prizes& prizes_;
  ProductsContainer& products_;
  Payment& payment_;
  CounterWait& wallet_;
  FlightManager& flights_;
  PelloramAnalytics& analytics_;
  ILocalizedGame& texts_;
  AudioHandler& audio_;
  std::optional<AdButton> reset_;
  std::vector<Prize> offers_;  // one for each panel
  std::vector<SellingFace> faces_;
  Subscriptions subscriptions_;
};

/// Plays the levels that missions ask for, while somebody looks at them: a tenth of the next one each second.
class PretendedPlay final : public Tickable {
 public:
  PretendedPlay(DailyMissions& missions, Clock& clock) : missions_(missions), clock_(clock), last_(clock.Time()) {}
  void Tick() override {
    if (clock_.Time() < last_ + 1) return;
    last_ = clock_.Time();
    const std::vector<Mission>& all = missions_.Day().missionsList;
    const auto next = std::ranges::find_if(all, [](const Mission& each) { return !each.isComplete && !each.isTaken; });
    if (next != all.end()) missions_.SetValue(next->currencyId, std::max(next->finishValue / 10, 1));
  }

 private:
  DailyMissions& missions_;
  Clock& clock_;
  double last_;
};

void Install(Container& container, SceneObject& screen, const MissionTerms& terms) {
  InstallPrizes(container, screen);
  BindFromObject<DailyMissionsReferenceHolder>(container, screen);
  BindDailyMissions(container, terms.table);
  container.Single<MissionsScreen>([&terms](Container& services) { return services.Construct<MissionsScreen>(terms); })
      .As<KitScreen, Screen>();
  container.Single<PretendedPlay>();
}

}  // namespace

void MissionPanelView::ShowState(const MissionTask& task, int count) const {
  passed->SetActive(task.isTaken);
  claimButton->Object().SetActive(!task.isTaken && task.isComplete);
  finishingMission->Object().SetActive(!task.isTaken && !task.isComplete);
  for (int i = 0; const Ref<Panel>& dot : dots) {
    dot->SetColour(i < count ? DoneDot : startColour);
    dot->Object().Find("Mark")->SetActive(i < count);
    ++i;
  }
}

void InstallMissions(Container& container, SceneObject& screen) {
  Install(container, screen, Own);
}
void InstallGameMissions(Container& container, SceneObject& screen) {
  Install(container, screen, Games);
}

}  // namespace Kit
