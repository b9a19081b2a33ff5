#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/basics/saving/SavingFailedPopup.h"

Feature SavingFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<SavingFailedPopupReferenceHolder>(); },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<SavingFailedPopupReferenceHolder>(container, scene);
            BindSavingFailedPopup(container);
          },
  };
}
