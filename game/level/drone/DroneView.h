#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// The drone in the world. It knows how to fly and to carry, and decides nothing. Whoever sends it asks for each frame
/// of the way.
class DroneView {
 public:
  virtual ~DroneView() = default;
  virtual void ShowDrone(glm::vec3 position) = 0;
  virtual void HideDrone() = 0;

  /// One frame straight to a place, at the drone's height. True when it is there.
  virtual bool MoveToPoint(glm::vec3 point) = 0;
  /// One frame to the place ahead of the vehicle; the last stretch is a swing round it. True when it is there.
  virtual bool MoveToCar() = 0;
  /// It breaks off a swing: the next way begins where it is.
  virtual void StopCurrentMove() = 0;
  /// One frame beside the vehicle, at most as fast as the drone keeps up.
  virtual void FollowCar() = 0;

  /// They fly into the drone's own trunk.
  virtual void CollectCubeFromCar(std::vector<SceneObject*> cubes) = 0;
  /// Gives up some of them where they are, the first ones first; none when it has no more.
  virtual std::vector<SceneObject*> HandOver(int most) = 0;
};
void BindDroneView(Container& container);
