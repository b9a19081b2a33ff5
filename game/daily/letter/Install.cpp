#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/daily/letter/WelcomeBackProperties.h"
#include "game/daily/letter/WelcomeBackScreen.h"
#include "game/daily/letter/WelcomeBackStarter.h"

Feature LetterFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<WelcomeBackBonusScreenReferenceHolder>(); },
      .project = [](Container& container) { container.Single<WelcomeBackProperties>().As<FigureSource>(); },
      .game =
          [](Container& container, Scene&) {
            BindSettings<LetterSettings>(container, "letter");
            BindWelcomeBackStarter(container);
          },
  };
}
