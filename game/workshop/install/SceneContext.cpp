#include "game/workshop/install/SceneContext.h"

#include "game/workshop/install/Installers.h"

void SceneContext::OnWake() {
  Container& project = runner_.ProjectServices();
  InstallProject(project);
  project.Start();
}
