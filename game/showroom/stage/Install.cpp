#include "game/basics/core/Feature.h"
#include "game/showroom/calendars/FiveDays.h"
#include "game/showroom/calendars/Month.h"
#include "game/showroom/chests/ChestBox.h"
#include "game/showroom/chests/ChestRoom.h"
#include "game/showroom/kit/DarkBackground.h"
#include "game/showroom/kit/ScreenProperties.h"
#include "game/showroom/levels/FinalScreen.h"
#include "game/showroom/levels/LoadingBar.h"
#include "game/showroom/levels/StandardScreens.h"
#include "game/showroom/missions/MissionsScreen.h"
#include "game/showroom/products/Shop.h"
#include "game/showroom/stage/Stage.h"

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
      {"missions", "screens/kitMissions", InstallMissions, true},
      {"gameMissions", "screens/kitGameMissions", InstallGameMissions, true},
      {"loading", "screens/kitLoading", InstallLoadingScreen},
  };
  return all;
}

Feature StageFeature() {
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
            types.Add<Kit::MissionsReferenceHolder>();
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
            BindSettings<LevelReward>(container, "kitLevel");
            container.Instance(scene.Create("ScreenKit").Add<Stage>()).As<Occupation>();
          },
  };
}
