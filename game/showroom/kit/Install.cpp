#include "game/basics/core/Feature.h"
#include "game/showroom/kit/ChestBox.h"
#include "game/showroom/kit/ChestRoom.h"
#include "game/showroom/kit/DarkBackground.h"
#include "game/showroom/kit/FinalScreen.h"
#include "game/showroom/kit/FiveDays.h"
#include "game/showroom/kit/Kit.h"
#include "game/showroom/kit/LoadingBar.h"
#include "game/showroom/kit/MissionsScreen.h"
#include "game/showroom/kit/Month.h"
#include "game/showroom/kit/ScreenProperties.h"
#include "game/showroom/kit/Shop.h"
#include "game/showroom/kit/Stage.h"
#include "game/showroom/kit/StandardScreens.h"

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
