#include "game/core/Feature.h"
#include "game/install/SceneContext.h"

namespace {

void AddComponents(ComponentTypes& types) {
  types.Add<SceneContext>();
}

}  // namespace

Feature InstallFeature() {
  return {.components = AddComponents};
}
