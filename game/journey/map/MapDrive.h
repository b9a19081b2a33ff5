#pragma once
#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <vector>

/// How the vehicle drives over the map, frame by frame: in curves from place to place, slowly at first, then ever
/// faster. It can only steer, not slide, so it turns sharply enough to reach every point.
class MapDrive {
 public:
  /// `places` begins with the one where it stands. `isEven`: it swings out to the left first, then in turn.
  MapDrive(const std::vector<glm::vec3>& places, bool isEven, glm::vec3 position, glm::quat rotation);

  bool IsOver() const { return next_ >= points_.size(); }
  void Step(float seconds);

  const glm::vec3& Position() const { return position_; }
  const glm::quat& Rotation() const { return rotation_; }
  float Speed() const { return speed_; }  // units a second
  /// The body on its wheels: its aim, and by how many degrees it may turn there in this frame.
  const glm::quat& Lean() const { return lean_; }
  float LeanTurn() const { return turn_; }

 private:
  void Aim();
  float AngleTo(glm::vec3 way) const;

  std::vector<glm::vec3> points_;
  std::size_t next_ = 0;
  glm::vec3 position_;
  glm::quat rotation_;
  glm::quat lean_{1, 0, 0, 0};
  float topSpeed_ = 0, slower_ = 0;  // units a second; so much less towards each point
  float haste_ = 0;                  // share, from the slowest to 1
  float lift_ = 1;                   // the nose rises at first
  float sharpness_ = 1, way_ = 0, lastStep_ = 1, turn_ = 0, speed_ = 0;
};
