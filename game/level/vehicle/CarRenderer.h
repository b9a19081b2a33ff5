#pragma once
#include "engine/view/ViewSystem.h"
#include "game/level/ground/CarParts.h"

/// Pictures of vehicles for a RawImage: rewards, offers. Each is drawn anew and goes with its owner.
///
///   picture_ = cars_.GetCarTextureWithBody(body);
///   parts_.icon->SetTexture(picture_.Id());
///
/// Where something shall turn or change, a ModelView with a vehicle/look in it does better.
class CarRenderer {
 public:
  virtual ~CarRenderer() = default;
  /// On the wheels that the player has.
  virtual DrawnTexture GetCarTextureWithBody(int bodyNumber) = 0;
  /// The body alone, so many pixels wide and high.
  virtual DrawnTexture GetCarTextureWithBody(int bodyNumber, int textureSize) = 0;
  /// With blades of the best steel. `wheel` is a wheel set; `pose` says how it stands in a room 2.4 units high, which
  /// is seen straight from the front.
  virtual DrawnTexture GetCarTextureWithBodyAndBlade(int bodyNumber, int bladeType, int size, int wheel,
                                                     const Pose& pose) = 0;
  virtual DrawnTexture GetCarParts(int index, CarPartType carPartType) = 0;

  /// Of whatever stands below an object.
  virtual DrawnTexture CreateRenderTextureFromObject(const SceneObject& object, const Shot& shot, int textureSize) = 0;
  static constexpr int TextureSize = 256;  // pixels
};
void BindCarRenderer(Container& container);
