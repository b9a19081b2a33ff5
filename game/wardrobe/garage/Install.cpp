#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/basics/ui/Popup.h"
#include "game/wardrobe/garage/CarPartSaveScreen.h"
#include "game/wardrobe/garage/CarPartsHandler.h"
#include "game/wardrobe/garage/GarageCar.h"
#include "game/wardrobe/garage/GarageController.h"
#include "game/wardrobe/garage/GarageDatabase.h"
#include "game/wardrobe/garage/GarageProperties.h"
#include "game/wardrobe/garage/GarageScreen.h"
#include "game/wardrobe/garage/GarageSettings.h"
#include "game/wardrobe/garage/GarageShopTutorial.h"
#include "game/wardrobe/garage/LentParts.h"
#include "game/wardrobe/garage/PartsTimeInfo.h"

Feature GarageFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<CellsInSight>();
            types.Add<GarageTabHolder>();
            types.Add<GarageScreenReferenceHolder>();
            types.Add<CarPartSaveScreenReferenceHolder>();
            types.Add<CarPartPickup>();
          },
      .project =
          [](Container& container) {
            container.Single<GarageProperties>().As<FigureSource>();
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
            BindLentParts(container);
            BindCarPartSaveScreenEventsController(container);
            BindGarageController(container);
            BindGarageCarController(container);
            BindGarageShopEventsController(container);
            BindGarageShopTutorial(container);
          },
  };
}
