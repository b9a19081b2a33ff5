#include "game/core/Feature.h"
#include "game/localization/SceneTexts.h"
#include "game/localization/Texts.h"

Feature LocalizationFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<SceneText>();
            types.Add<SimpleLocalization>();
            types.Add<InLevelLocalizationReferenceHolder>();
          },
      .project = [](Container& container) { BindLocalizedGame(container); },
      .game = [](Container& container, Scene& scene) { BindInLevelLocalization(container, scene); },
  };
}
