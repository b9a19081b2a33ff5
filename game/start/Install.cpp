#include "game/core/Feature.h"
#include "game/start/ChosenLevel.h"
#include "game/start/LocalLoader.h"
#include "game/start/SessionStartTracker.h"

Feature StartFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<LocalLoaderCanvasEventsComponent>(); },
      .project =
          [](Container& container) {
            BindSessionStartTracker(container);
            BindChosenLevel(container);
          },
  };
}
