#pragma once
#include <optional>
#include <string>

#include "engine/base/Event.h"
#include "game/basics/core/BonusLevelType.h"
#include "game/basics/core/LevelSequenceType.h"

/// How the program was started. Chosen once, before the first scene.
struct StartOptions {
  /// A development build: shows diagnostics and stops at faults that a player's build only reports.
  bool development = false;
  /// The first scene waits for a press on its button.
  bool stopsAtDiagnostics = false;
  /// A fresh save that begins on this level, counted from 1 as players see it.
  std::optional<int> level;
  /// Other kinds of levels than players get: one kind alone can be tried on every level.
  std::optional<LevelSequenceType> kinds;
  /// Begins in this world, as if the player had come from a button.
  std::optional<BonusLevelType> world;
  /// See-through drivers on every level: so many or up to two less, most 20. Nobody else gets any.
  std::optional<int> ghosts;
  /// Shows a player who is new how the game goes. Unless it is said, the first level does.
  std::optional<bool> guide;
  /// Shows this one of the ready screens alone.
  std::string screen;
  /// The same level as the game counts, from 0.
  int LevelIndex() const { return level.value_or(1) - 1; }
  bool GuidesNewPlayer() const { return guide.value_or(LevelIndex() == 0); }
};

/// What the system tells the application, and what it asks of the system. Raised by the program.
struct ApplicationEvents {
  Event<bool> OnPause;
  Event<bool> OnFocus;
  Event<> OnQuit;  // the game asks for its end
};
