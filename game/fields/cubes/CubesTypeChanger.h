#pragma once
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"
#include "game/basics/materials/InLevelObjectType.h"

/// Gives pooled objects the look of one of the level's materials. `power` stands for its materialIndex.
class CubesTypeChanger {
 public:
  virtual ~CubesTypeChanger() = default;
  virtual SceneObject& GetCollectableCubeByPower(int power, InLevelObjectType kind, SceneObject* parent,
                                                 bool spawnRigidbody, bool spawnCollider) = 0;
  /// The look alone, where it stands now.
  virtual void SetPalettePower(SceneObject& palette, InLevelObjectType kind, int power) = 0;
  /// The kind of collectable that this material yields.
  virtual InLevelObjectType GetCollectableCubeInLevelObjectType(int power) = 0;
  /// The look, and the materialIndex itself.
  virtual void ApplyCorrectTypeByPower(SceneObject& palette, InLevelObjectType kind, int power) = 0;
};
void BindCubesTypeChanger(Container& container);
