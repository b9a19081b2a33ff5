#pragma once
#include <glm/vec3.hpp>
#include <optional>

/// Tells a shake from a device that is only turned or carried.
class ShakeDetector {
 public:
  /// What the device feels in this frame, in g. True when it has just been shaken.
  bool Feel(glm::vec3 acceleration);

 private:
  std::optional<glm::vec3> usual_;  // follows slowly what is felt
  int frames_ = 0;                  // since the last shake
};
