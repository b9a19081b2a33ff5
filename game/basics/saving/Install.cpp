#include "game/basics/core/Feature.h"
#include "game/basics/saving/SavingFailedPopup.h"
#include "game/basics/ui/Popup.h"

Feature SavingFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<SavingFailedPopupReferenceHolder>(); },
      .played =
          [](Container& container, Scene& scene) {
            BindPopupParts<SavingFailedPopupReferenceHolder>(container, scene, {"screens/savingFailed"});
            BindSavingFailedPopup(container);
          },
  };
}
