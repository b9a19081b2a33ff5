#include "game/basics/core/Feature.h"
#include "game/basics/ui/Popup.h"
#include "game/level/decoration/CollectLeftCubes.h"
#include "game/level/decoration/DecorationEffects.h"
#include "game/level/decoration/DecorationGround.h"
#include "game/level/decoration/DecorationPart.h"
#include "game/level/decoration/DecorationResources.h"
#include "game/level/decoration/DecorationStarter.h"
#include "game/level/decoration/PlaceSeasons.h"

Feature DecorationFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<DecorationPart>();
            types.Add<DecorationGround>();
            types.Add<DecorationEffects>();
            types.Add<CollectLeftCubesButtonReferenceHolder>();
            types.Add<CollectLeftCubesPopupReferenceHolder>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindDecorationLevelMatch(container);
            BindPlaceSeasons(container);
            BindDecorationResourcesState(container);
            BindDecorationStarter(container);
            BindDecorationResourcesRemotePartLoad(container);
            BindDecorationResourcesLevelLoad(container);
            BindPopupParts<CollectLeftCubesPopupReferenceHolder>(container, scene, {"screens/collectLeftCubes"});
            BindFromScene<CollectLeftCubesButtonReferenceHolder>(container, scene);
            BindCollectLeftCubesPopupController(container);
            BindCollectAllCubeController(container);
            BindCollectLeftCubesButtonController(container);
            BindCollectLeftCubesButtonView(container);
          },
  };
}
