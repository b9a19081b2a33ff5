#pragma once
#include "engine/base/Event.h"
#include "engine/base/Routine.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/Picture.h"
#include "game/basics/materials/InLevelObjectType.h"
#include "game/level/field/LevelProgress.h"
#include "game/level/field/LevelType.h"

/// Progress that a part of a level is worth, whatever lies on it: as much as if it were 64 by 64 cubes.
inline constexpr int PartProgress = 4096;

/// Where the progress of a level comes from.
struct FieldProgress {
  LevelPart& part;
  Event<int>& OnCutPower;  // the strength of what was cut
  Event<>& OnRestored;     // `part` stands where it stood when the level was saved
};

/// How many collectables a saved level had.
struct RestoredCollectables {
  int lying = 0;
  int inTrunk = 0;
};

/// What a level is made of and how it is worked through: cubes, rolls, sand, plates. The folder of a kind brings it
/// along, and levels of that kind are played with it from then on (until then with cubes):
///
///   container.Single<SandField>().As<FieldKind>();  // in a bind function that its Install.cpp calls
///
/// A scene calls the kind of its level alone, in this order: Build, then BeginAnew or Read and Restore, at the end
/// Hide. What it saves beside its collectables it keeps in a LevelRecord.
class FieldKind {
 public:
  virtual ~FieldKind() = default;
  virtual LevelType Type() const = 0;

  /// While the services of the scene start, before anything of a saved level is put back. The children of `level` are
  /// its parts, PartSide long and wide; the CuttableObjectProperties of each tell its material.
  virtual FieldProgress Build(SceneObject& level) = 0;

  /// The level is a fresh one, or its files cannot be read.
  virtual void BeginAnew() {}
  /// On a worker, while the main thread only waits; the scene doesn't end before it returns. Reads the files of this
  /// kind; a DamagedLevelFile that it throws makes the level begin anew.
  virtual void Read() {}
  /// On the main thread, in steps of some thousand objects, so that the splash goes on. The vehicle and the trunk are
  /// back already; what lies about follows.
  virtual Routine Restore(RestoredCollectables collectables) = 0;

  /// Whether the trunk and what lies about come back by material. A kind that says no puts its own back.
  virtual bool HasPooledCollectables() const { return true; }
  /// `materialIndex`: which of the level's materials, from 0.
  virtual InLevelObjectType CollectableKind(int materialIndex) = 0;
  /// From the pool, with the look of its material, switched on. Without a parent it stays with its kind.
  virtual SceneObject& AcquireCollectable(int materialIndex, SceneObject* parent, bool spawnRigidbody,
                                          bool spawnCollider) = 0;

  /// Of what stands at a place, its x and z, in units: collectables lie on it, and sink with it when progress is made.
  virtual float HeightAt(glm::vec2 /*place*/) const { return 0; }
  /// Whether nothing stands within `reach` of a place, along x and z. A kind may say no where it would be dear to know.
  virtual bool IsFlat(glm::vec2 /*place*/, float /*reach*/) const { return false; }
  /// Whether something that must be cut stands there: a vehicle without fuel stops before it.
  virtual bool StandsAt(glm::vec2 place) const { return HeightAt(place) > 0.3f; }
  /// The ground under this material.
  virtual Material GroundLook(int materialIndex) = 0;

  /// Nothing of it is seen any more: the level's end shows the bare ground. Collectables stay.
  virtual void Hide() = 0;
};
