#include "engine/content/ComponentTypes.h"
#include "engine/view/Camera.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/Particles.h"
#include "engine/view/ViewSystem.h"

void AddViewComponents(ComponentTypes& types) {
  types.Add<Camera>();
  types.Add<MeshRenderer>();
  types.Add<Particles>();
}
