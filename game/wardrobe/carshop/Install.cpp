#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/wardrobe/carshop/CarShopBodyDatabase.h"
#include "game/wardrobe/carshop/CarShopProperties.h"
#include "game/wardrobe/carshop/CarShopScreenEventController.h"

Feature CarshopFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<CarShopProductController>(); },
      .project = [](Container& container) { container.Single<CarShopProperties>().As<FigureSource>(); },
      .game =
          [](Container& container, Scene&) {
            BindSettings<CarShopSettings>(container, "carShop");
            BindCarShopBodyDatabase(container);
            BindCarShopCells(container);
            BindCarShopScreenEventController(container);
          },
  };
}
