#include "game/economy/Car.h"

#include "engine/scene/SceneObject.h"

void WheelsRotator::Rotate(float speed) {
  Object().SetLocalRotation(Object().LocalRotation() * FromEuler({mirrored ? -speed : speed, 0, 0}));
}
