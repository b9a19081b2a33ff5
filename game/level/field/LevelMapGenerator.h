#pragma once
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"
#include "game/level/field/LevelType.h"

class FieldKind;

inline constexpr float PartSide = 38.4f;  // of a level's part, units

/// Of one of the level templates, such as Level7. What is built on it is chosen by the number in it.
std::string NameOfLevelTemplate(int index);

/// The level that this scene plays, built when the scene starts.
class LevelMapGenerator {
 public:
  virtual ~LevelMapGenerator() = default;
  /// The level index, from 0.
  virtual int LongIndex() const = 0;
  /// The root of the built level; its children are the level's parts.
  virtual SceneObject& Level() const = 0;
  /// The place on the level's parts that is nearest to this one, at height 0. Any thread.
  virtual glm::vec3 NearestPlace(glm::vec3 position) const = 0;
  virtual LevelType GetLevelType() const = 0;
  /// What the level is played with: the kind of its type.
  virtual FieldKind& Kind() const = 0;
  virtual LoadedLevelType GetLoadedLevelType() const = 0;
  /// Counts the materials of all earlier levels of this family, so that looks go on where the last level stopped.
  virtual int GetLongIndex(int materialIndex) const = 0;
};
void BindLevelMapGenerator(Container& container);
