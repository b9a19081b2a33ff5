#include "game/core/Feature.h"
#include "game/sounds/AudioHandler.h"
#include "game/sounds/HapticService.h"

Feature SoundsFeature() {
  return {
      .game =
          [](Container& container, Scene&) {
            BindAudioHandler(container);
            BindHapticService(container);
          },
  };
}
