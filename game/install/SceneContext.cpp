#include "game/install/SceneContext.h"

#include "game/install/Installers.h"

void SceneContext::OnWake() {
  Container& project = runner_.ProjectServices();
  InstallProject(project);
  project.Start();
}
