#pragma once
#include <glm/vec3.hpp>

/// Devices that are held in the hand are one, too.
class MotionSensor {
 public:
  virtual ~MotionSensor() = default;
  virtual glm::vec3 Acceleration() const = 0;  // g; one that lies still feels 1 g
};
