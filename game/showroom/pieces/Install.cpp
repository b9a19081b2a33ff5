#include "game/basics/core/Feature.h"
#include "game/showroom/pieces/BannerBackground.h"
#include "game/showroom/pieces/Fitting.h"
#include "game/showroom/pieces/LifeTimeCallbacks.h"
#include "game/showroom/pieces/Pending.h"
#include "game/showroom/pieces/ReadyButtons.h"

/// What screens can be made of, though none of the game's own needs it.
Feature PiecesFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<BannerBackground>();
            types.Add<BannerFitter>();
            types.Add<SafeAreaFitter>();
            types.Add<RawImagePreserveAspect>();
            types.Add<ByCircleSpawner>();
            types.Add<LifeTimeCallbacksComponent>();
            types.Add<MultiImageButton>();
            types.Add<VersionComponent>();
          },
      .played = [](Container& container, Scene&) { BindPending(container); },
      .game = [](Container& container, Scene&) { BindButtonHelper(container); },
  };
}
