#pragma once
#include <glm/glm.hpp>
#include <glm/gtc/quaternion.hpp>
#include <vector>

#include "engine/compose/Container.h"

/// What the main scene looked like when a bonus level was entered from it. Lives as long as the program, and is nowhere
/// saved.
class MainSceneStateData {
 public:
  MainSceneStateData() = default;
  MainSceneStateData(const MainSceneStateData&) = delete;

  std::vector<int> OpenedScreens;  // by their place among the screens that open again
  glm::vec3 Position{0};           // of the vehicle
  glm::quat Rotation{1, 0, 0, 0};
  bool OnIsland = false;
  float ShopScreenSliderPos = 1;  // how far its list was scrolled: 1 at the top, 0 at the end
};

/// Keeps that state when the player leaves for a bonus level. On the way back the vehicle stands where it stood on the
/// island, and the screens are open again.
void BindMainSceneStateRestore(Container& container);
