#pragma once
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"
#include "game/basics/materials/InLevelObjectType.h"

/// Gives pooled objects the look of one of the level's materials.
class CubesTypeChanger {
 public:
  virtual ~CubesTypeChanger() = default;
  virtual SceneObject& GetCollectableCubeByPower(int materialIndex, InLevelObjectType kind, SceneObject* parent,
                                                 bool spawnRigidbody, bool spawnCollider) = 0;
  /// The look alone, where it stands now.
  virtual void SetPalettePower(SceneObject& palette, InLevelObjectType kind, int materialIndex) = 0;
  /// The kind of collectable that this material yields.
  virtual InLevelObjectType GetCollectableCubeInLevelObjectType(int materialIndex) = 0;
  /// The look, and the materialIndex itself.
  virtual void ApplyCorrectTypeByPower(SceneObject& palette, InLevelObjectType kind, int materialIndex) = 0;
};
void BindCubesTypeChanger(Container& container);
