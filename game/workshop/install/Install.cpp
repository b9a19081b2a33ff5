#include "game/basics/core/Feature.h"
#include "game/workshop/install/SceneContext.h"

namespace {

void AddComponents(ComponentTypes& types) {
  types.Add<SceneContext>();
}

}  // namespace

Feature InstallFeature() {
  return {.components = AddComponents};
}
