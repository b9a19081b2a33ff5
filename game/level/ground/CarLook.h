#pragma once
#include <optional>

#include "engine/view/MeshRenderer.h"
#include "game/level/ground/CarParts.h"

/// The track around the wheels of one side. Its plates move on by taking the next of a few models: when the last one
/// has been shown, each plate is where the one before it was.
class CaterpillarRotator final : public Component {
 public:
  explicit CaterpillarRotator(Assets& assets) : assets_(assets) {}
  std::vector<ModelName> models;
  float plate = 38.5f;  // degrees that the wheels turn while it moves on by one plate
  FIELDS(models, plate)
  RULES(!models.empty(), plate > 0)

  void Rotate(float degrees);
  void OnEnable() override { Rotate(0); }

 private:
  Assets& assets_;
  float way_ = 0;  // plates, below 1
};

/// What a vehicle wears, whether it is driven or only looked at: on a turntable, in a cell of a shop, in a picture.
///
///   <ModelView to="0 1.2 0" angle="220"/>
///   <use template="vehicle/look" name="Car"/>
class CarLook final : public Component {
 public:
  explicit CarLook(Lazy<CarPartSettings> parts) : parts_(parts) {}

  Ref<MeshRenderer> body, arch, pipe;
  std::vector<Ref<MeshRenderer>> wheels;
  std::vector<Ref<CaterpillarRotator>> tracks;
  Ref<SceneObject> seat;  // the driver's feet, under the hatch of every body
  FIELDS(body, arch, pipe, wheels, tracks, seat)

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
