#include "game/basics/core/Feature.h"
#include "game/basics/materials/CuttableObjectProperties.h"
#include "game/basics/materials/ObjectPooling.h"

Feature MaterialsFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<CuttableObjectProperties>(); },
      .project = [](Container& container) { BindObjectPooling(container); },
  };
}
