#pragma once
#include <functional>
#include <vector>

#include "engine/scene/SceneObject.h"

/// One thing on its way through the air, to a place in the world or to one in a target that may move meanwhile.
struct Flight {
  Ref<SceneObject> thing;
  float seconds = 1;
  glm::vec3 end{0};                             // in the target's own units when there is one
  Ref<SceneObject> target;                      // the end moves and turns with it
  float arc = 0;                                // units above the straight way, half-way
  bool smooth = true;                           // slow at both ends
  bool turns = false;                           // into the target's rotation and size
  glm::vec3 spin{0};                            // degrees on the whole way, for what doesn't turn
  std::function<void(SceneObject&)> onNearing;  // at nine tenths of the way
  std::function<void(SceneObject&)> onLanding;
};

/// Moves all the things that a service has in the air: one list for a thousand, since as many tweens or routines would
/// cost milliseconds. Its owner advances it in each frame.
class Flights {
 public:
  /// From where it is now. A thing that flies already changes its way.
  void Start(Flight flight);
  /// Where it is now, without a landing.
  void Stop(const SceneObject& thing);
  void Clear();
  void Advance(float seconds);

  int Count() const { return count_; }
  /// In the order of their starts.
  std::vector<SceneObject*> Things() const;

 private:
  struct Moving : Flight {
    glm::vec3 start{0};
    glm::quat startRotation{1, 0, 0, 0};
    float progress = 0;
    bool turnsAtAll = false;
  };
  void Place(const Moving& flight, const Pose& target) const;
  void Drop(Moving& flight);

  std::vector<Moving> flights_;  // those without a thing have ended, and go after the frame
  int count_ = 0;
};
