#include "engine/content/Content.h"
#include "game/carshop/CarRenderer.h"
#include "game/carshop/CarShopBodyDatabase.h"
#include "game/carshop/CarShopScreenEventController.h"
#include "game/core/Feature.h"

Feature CarshopFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<CarShopProductController>(); },
      .game =
          [](Container& container, Scene&) {
            BindSettings<CarShopSettings>(container, "carShop");
            BindCarShopBodyDatabase(container);
            BindCarRenderer(container);
            BindCarShopScreenEventController(container);
          },
  };
}
