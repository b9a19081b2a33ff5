#include "game/core/Feature.h"
#include "game/materials/CuttableObjectProperties.h"
#include "game/materials/ObjectPooling.h"

Feature MaterialsFeature() {
  return {
      .components = [](ComponentTypes& types) { types.Add<CuttableObjectProperties>(); },
      .project = [](Container& container) { BindObjectPooling(container); },
  };
}
