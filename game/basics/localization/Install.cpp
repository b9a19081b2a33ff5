#include "game/basics/core/Feature.h"
#include "game/basics/localization/SceneTexts.h"
#include "game/basics/localization/Texts.h"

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
