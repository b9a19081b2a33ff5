#include "game/basics/core/OneTimeInitialize.h"

#include "game/basics/core/KeyValueStore.h"

namespace {

/// As they stand in saved games: they never change.
std::string_view NameOf(OneTimeStep step) {
  switch (step) {
    case OneTimeStep::StartValues:
      return "StartValuesControllerImpl";
    case OneTimeStep::FirstGuide:
      return "TutorialFTUEImpl";
    case OneTimeStep::EngineLesson:
      return "TutorialUpgradeEngineImpl";
    case OneTimeStep::MagnetLesson:
      return "MagnetBoosterUpgradeTutorialImpl";
    case OneTimeStep::DroneLesson:
      return "DroneBoosterUpgradeTutorialImpl";
    case OneTimeStep::FirstLevelBoosters:
      return "BoostersFTUEFirstControllerImpl";
    case OneTimeStep::SecondLevelBoosters:
      return "BoostersFTUESecondLevelImpl";
    case OneTimeStep::ThirdLevelBoosters:
      return "BoostersFTUEThirdLevelImpl";
    case OneTimeStep::FourthLevelBoosters:
      return "BoostersFTUEFourthLevelImpl";
    case OneTimeStep::FirstMap:
      return "MapScriptControllerImpl";
    case OneTimeStep::RateUs:
      return "RateUsShowImpl";
    case OneTimeStep::TicketsPromo:
      return "TicketsPromoPopupStarterImpl";
  }
  return {};
}

class OneTimeInitializeImpl final : public OneTimeInitialize {
 public:
  explicit OneTimeInitializeImpl(KeyValueStore& store) : store_(store) {}
  bool CheckInitialized(OneTimeStep step, std::string_view suffix) const override {
    return store_.GetInt(KeyOf(step, suffix)) == 1;
  }
  void SetInitialized(OneTimeStep step, std::string_view suffix, bool value) override {
    store_.SetInt(KeyOf(step, suffix), value);
  }

 private:
  static std::string KeyOf(OneTimeStep step, std::string_view suffix) {
    return fmt::format("OTI_{}{}", NameOf(step), suffix);
  }
  KeyValueStore& store_;
};

}  // namespace

void BindOneTimeInitialize(Container& container) {
  container.Single<OneTimeInitializeImpl>().As<OneTimeInitialize>();
}
