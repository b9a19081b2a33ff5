#include "game/basics/core/Feature.h"
#include "game/daily/letter/WelcomeBackScreen.h"
#include "game/daily/letter/WelcomeBackStarter.h"

Feature LetterFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<WelcomeBackBonusScreenReferenceHolder>(); },
      .game = [](Container& container, Scene&) { BindWelcomeBackStarter(container); },
  };
}
