#include "engine/content/Content.h"
#include "game/basics/core/Feature.h"
#include "game/daily/slotmachine/SlotMachineProperties.h"
#include "game/daily/slotmachine/SlotMachineScreen.h"

Feature SlotmachineFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<SlotMachineBurst>();
            types.Add<SlotMachineButton>();
            types.Add<SlotMachineLampAnimation>();
            types.Add<SlotMachineReel>();
            types.Add<SlotMachineScreenReferenceHolder>();
          },
      .project = [](Container& container) { container.Single<SlotMachineProperties>().As<FigureSource>(); },
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<SlotMachineButton>(container, scene);
            BindSlotMachineFactory(container);
          },
  };
}
