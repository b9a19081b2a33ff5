#include "game/basics/core/Feature.h"
#include "game/workshop/kit/ChestBox.h"
#include "game/workshop/kit/ChestRoom.h"
#include "game/workshop/kit/DarkBackground.h"
#include "game/workshop/kit/FinalScreen.h"
#include "game/workshop/kit/FiveDays.h"
#include "game/workshop/kit/Kit.h"
#include "game/workshop/kit/LoadingBar.h"
#include "game/workshop/kit/MissionsScreen.h"
#include "game/workshop/kit/Month.h"
#include "game/workshop/kit/ScreenProperties.h"
#include "game/workshop/kit/Shop.h"
#include "game/workshop/kit/Stage.h"
#include "game/workshop/kit/StandardScreens.h"

std::span<const Kit::Exhibit> Kit::Exhibits() {
  static constexpr Exhibit all[] = {
      {"start", "screens/kitStart", InstallStartScreen},
      {"settings", "screens/kitSettings", InstallSettingsScreen},
      {"game", "screens/kitGame", InstallGameScreen},
      {"pause", "screens/kitPause", InstallPauseScreen},
      {"restart", "screens/kitPause", InstallRestartScreen},
      {"consent", "screens/kitConsent", InstallConsentScreen},
      {"fail", "screens/kitFail", InstallFailScreen},
      {"final", "screens/kitFinal", InstallFinalScreen},
      {"shop", "screens/kitShop", InstallShop},
      {"chestRoom", "screens/kitChestRoom", InstallChestRoom},
      {"chestBox", "screens/kitChestBox", InstallChestBox},
      {"freeChest", "screens/kitChestBox", InstallFreeChestBox},
      {"fiveDays", "screens/kitFiveDays", InstallFiveDays},
      {"month", "screens/kitMonth", InstallMonth},
      {"missions", "screens/kitMissions", InstallMissions},
      {"gameMissions", "screens/kitGameMissions", InstallGameMissions},
      {"loading", "screens/kitLoading", InstallLoadingScreen},
  };
  return all;
}

Feature KitFeature() {
  using namespace Kit;
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<StartScreenReferenceHolder>();
            types.Add<SettingsScreenReferenceHolder>();
            types.Add<PauseScreenReferenceHolder>();
            types.Add<GameScreenReferenceHolder>();
            types.Add<ConsentScreenReferenceHolder>();
            types.Add<FailScreenReferenceHolder>();
            types.Add<DarkBackground>();
            types.Add<FakeLoading>();
            types.Add<DynamicChangeableNumber>();
            types.Add<PrizeView>();
            types.Add<Kit::FinalScreenReferenceHolder>();
            types.Add<ProductCell>();
            types.Add<ShopReferenceHolder>();
            types.Add<SmallChestReferenceHolder>();
            types.Add<ChestRoomReferenceHolder>();
            types.Add<ChestBoxReferenceHolder>();
            types.Add<ChestBoxProgressPanel>();
            types.Add<OpeningChest>();
            types.Add<MissionPanelView>();
            types.Add<Kit::DailyMissionsReferenceHolder>();
            types.Add<DayPanelView>();
            types.Add<FiveDaysReferenceHolder>();
            types.Add<MonthDayView>();
            types.Add<DailyBonusMonthReferenceHolder>();
          },
      .project =
          [](Container& container) {
            if (!container.Get<StartOptions>().screen.empty()) container.Single<ScreenProperties>().As<FigureSource>();
          },
      .game =
          [](Container& container, Scene& scene) {
            if (container.Get<StartOptions>().screen.empty()) return;
            container.Instance(scene.Create("ScreenKit").Add<Stage>()).As<Occupation>();
          },
  };
}
