#pragma once
#include <optional>

#include "engine/view/MeshRenderer.h"
#include "game/level/vehicle/CarParts.h"

/// What a vehicle wears, whether it is driven or only looked at: on a turntable, in a cell of a shop, in a picture.
///
///   <ModelView to="0 1.2 0" angle="220"/>
///   <use template="vehicle/look" name="Car"/>
class CarLook final : public Component {
 public:
  explicit CarLook(Lazy<CarPartSettings> parts) : parts_(parts) {}

  Ref<MeshRenderer> body, arch, pipe;
  std::vector<Ref<MeshRenderer>> wheels;
  Ref<SceneObject> seat;  // the driver's feet, under the hatch of every body
  FIELDS(body, arch, pipe, wheels, seat)

  void SetBody(int index);
  /// Nothing takes it off.
  void SetPart(CarPartType type, std::optional<int> index);
  /// One of the sets: see UpgradeConverter.
  void SetWheels(int index);
  /// They roll on by so many degrees.
  void TurnWheels(float degrees);

 private:
  Lazy<CarPartSettings> parts_;
};
