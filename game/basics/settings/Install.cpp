#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/basics/settings/SettingsScreen.h"

Feature SettingsFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<CustomSettingsScreenReferenceHolder>(); },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<CustomSettingsScreenReferenceHolder>(container, scene);
            BindSettingsScreenEventsController(container);
          },
  };
}
