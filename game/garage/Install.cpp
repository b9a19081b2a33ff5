#include "engine/content/Content.h"
#include "game/core/Feature.h"
#include "game/garage/CarPartSaveScreen.h"
#include "game/garage/CarPartsHandler.h"
#include "game/garage/GarageCar.h"
#include "game/garage/GarageController.h"
#include "game/garage/GarageDatabase.h"
#include "game/garage/GarageScreen.h"
#include "game/garage/GarageSettings.h"
#include "game/garage/GarageShopTutorial.h"
#include "game/garage/PartsTimeInfo.h"
#include "game/ui/Popup.h"

Feature GarageFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<GarageInputComponent>();
            types.Add<CellsInSight>();
            types.Add<GarageTabHolder>();
            types.Add<GarageScreenReferenceHolder>();
            types.Add<CarPartSaveScreenReferenceHolder>();
            types.Add<CarPartPickup>();
          },
      .project =
          [](Container& container) {
            BindSettings<CarPartSettings>(container, "carParts");
            BindSettings<GarageSettings>(container, "garage");
            BindPartsTimeInfo(container);
            BindGarageDatabase(container);
          },
      .game =
          [](Container& container, Scene& scene) {
            BindPopupParts<CarPartSaveScreenReferenceHolder>(container, scene, {"screens/carPart"});
            BindPopupParts<GarageScreenReferenceHolder>(container, scene, {"screens/garage"});
            BindCarPartsHandler(container);
            BindCarPartSaveScreenEventsController(container);
            BindGarageController(container);
            BindGarageCarController(container);
            BindGarageShopEventsController(container);
            BindGarageShopTutorial(container);
          },
  };
}
