#include "game/level/tutorials/TutorialArrow.h"

#include <cmath>
#include <numbers>

void TutorialArrow::ShowOver(glm::vec3 place) {
  place_ = place;
  OnUpdate();
  Object().SetActive(true);
}
void TutorialArrow::OnUpdate() {
  const double phase = clock_.Time() / static_cast<double>(seconds) * std::numbers::pi;
  const float up = hop * (0.5f - 0.5f * static_cast<float>(std::cos(phase)));
  Object().SetPosition(place_ + glm::vec3(0, height + up, 0));
}
