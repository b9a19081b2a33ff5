#include "game/workshop/install/Installers.h"

#include "game/basics/localization/SceneTexts.h"

void InstallProject(Container& container) {
  for (const Feature& feature : AllFeatures()) {
    if (feature.project) feature.project(container);
  }
  container.Arrange(ProjectServiceOrder());
}

void InstallGame(Container& container, Scene& scene) {
  for (const Feature& feature : AllFeatures()) {
    if (feature.game) feature.game(container, scene);
  }
  FillCanvasTexts(scene);
  container.Arrange(GameServiceOrder());
}

void AddGameComponents(ComponentTypes& types) {
  for (const Feature& feature : AllFeatures()) {
    if (feature.components) feature.components(types);
  }
}
