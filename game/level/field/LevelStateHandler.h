#pragma once
#include <cstdint>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/SavedData.h"
#include "game/basics/materials/InLevelObjectType.h"
#include "game/level/field/LevelType.h"

/// A saved object: its place in thousandths of a unit, its rotation and its materialIndex.
struct LevelObjectProperties {
  int x = 0, y = 0, z = 0;
  glm::quat q{1, 0, 0, 0};
  int d = 0;
};

/// Where the vehicle stands when a level opens again that was left from the island.
inline constexpr LevelObjectProperties OnTheIsland{0, 0, 4600, {1, 0, 0, 0}, 0};

/// A level file that cannot be read.
struct DamagedLevelFile : std::runtime_error {
  DamagedLevelFile(std::string_view name, const std::string& error) : std::runtime_error(error), file(name) {}
  std::string file;
};

/// The file that holds the saved objects of a kind.
std::string_view LevelFileOf(InLevelObjectType type);

/// The level in progress as it will be saved: every block, cube and collectable, what the trunk holds, where the
/// vehicle stands. Whoever changes the level tells it at once, so that a save at any moment is whole.
class LevelStateHandler {
 public:
  virtual ~LevelStateHandler() = default;

  /// A save begins: whoever keeps records of its own brings them up to date.
  Event<> OnSavingStarted;
  /// Then each file's copy of this moment is added. LevelRecord does that for its owner.
  Event<SavedData::LevelFiles&> OnFilesCopied;

  /// The kind of the saved level, or Unknown when there is none of this version.
  virtual LevelType GetLevelType() = 0;
  /// The level is left: its files go, and nothing of it is saved any more.
  virtual void RemoveStateAndLock() = 0;
  virtual bool IsLeft() const = 0;

  // ---- what was saved; these may run on a worker thread, and throw DamagedLevelFile
  virtual std::vector<LevelObjectProperties> AcquireState(InLevelObjectType type) = 0;
  /// How many cubes of each material were in the trunk.
  virtual std::map<std::string, int> AcquireStateForCollectedAmount() = 0;
  virtual LevelObjectProperties AcquireStateForCharacter() = 0;
  virtual std::optional<std::string> ReadFile(std::string_view name) const = 0;

  /// Keeps a damaged file for a look later, and tells the crash reporter. Main thread.
  virtual void SetFileAside(std::string_view name, std::string_view error) = 0;

  // ---- what is now
  /// `key` is the object's id; for collected kinds it is not used.
  virtual void UpdatePosition(std::uint64_t key, InLevelObjectType type, glm::vec3 position, glm::quat rotation,
                              int materialIndex) = 0;
  /// For collected kinds `key` is the materialIndex. Gives what was recorded, or a record of material 0.
  virtual LevelObjectProperties RemovePosition(std::uint64_t key, InLevelObjectType type) = 0;

  /// Saving is allowed from now on: the level stands as it was left, or fresh.
  virtual void LevelStands() = 0;
  virtual void PersistLevelObjectsData() = 0;
};
void BindLevelStateHandler(Container& container);
