#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/basics/settings/SettingsScreen.h"
#include "game/basics/ui/Popup.h"

Feature SettingsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<CustomSettingsScreenReferenceHolder>();
            types.Add<SettingsButton>();
          },
      .played =
          [](Container& container, Scene& scene) {
            BindFromScene<SettingsButton>(container, scene);
            BindPopupParts<CustomSettingsScreenReferenceHolder>(container, scene, {"screens/settings"});
            BindSettingsScreenEventsController(container);
          },
  };
}
