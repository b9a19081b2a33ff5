#pragma once
#include <string>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Brings a developer to any level.
class PelloramLevelChangerProxy {
 public:
  virtual ~PelloramLevelChangerProxy() = default;
  /// The level is about to begin anew: whoever keeps something for it saves or drops that now.
  Event<> OnRestartEvent;
  virtual int AllLevels() const = 0;
  /// Counted from 1; beyond the last one, levels repeat. Takes effect with a restart.
  virtual void ChangeLevel(int level) = 0;
  /// Forgets the level in progress and loads the main scene.
  virtual void RestartScene() = 0;
};
void BindPelloramLevelChangerProxy(Container& container);

/// The saved map of a player who has come to this level index: all levels before it have been passed with a star. A
/// record that is empty or damaged begins anew.
std::string MapUpTo(int levelIndex, const std::string& map);
