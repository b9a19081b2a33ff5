#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/base/Clock.h"
#include "game/journey/map/MapScene.h"

void Swaying::OnUpdate() {
  const auto place = static_cast<float>(Object().Id() % 7);  // neighbours don't move as one
  const float swing = std::sin(static_cast<float>(clock_.Time()) / seconds * 2 * glm::pi<float>() + place);
  if (degrees != 0) Object().SetLocalRotation(rest_ * FromEuler({0, 0, degrees * swing}));
  if (growth != 0) Object().SetLocalScale(glm::vec3(1 + growth * (swing + 1) / 2));
}
