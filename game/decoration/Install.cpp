#include "game/core/Feature.h"
#include "game/decoration/CollectLeftCubes.h"
#include "game/decoration/DecorationEffects.h"
#include "game/decoration/DecorationGround.h"
#include "game/decoration/DecorationPart.h"
#include "game/decoration/DecorationResources.h"
#include "game/decoration/DecorationStarter.h"
#include "game/ui/Popup.h"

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
