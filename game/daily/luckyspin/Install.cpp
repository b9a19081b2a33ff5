#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/daily/luckyspin/LuckySpinProperties.h"
#include "game/daily/luckyspin/LuckySpinScreen.h"

Feature LuckyspinFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<LuckySpinButton>();
            types.Add<LuckySpinReferenceHolder>();
            types.Add<LuckySpinWheel>();
          },
      .project = [](Container& container) { container.Single<LuckySpinProperties>().As<FigureSource>(); },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<LuckySpinButton>(container, scene);
            BindLuckySpinFactory(container);
          },
  };
}
