#include "game/basics/core/Feature.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/basics/sounds/HapticService.h"

Feature SoundsFeature() {
  return {
      .played =
          [](Container& container, Scene&) {
            BindAudioHandler(container);
            BindHapticService(container);
          },
  };
}
