#pragma once
#include <optional>

#include "engine/base/Event.h"

/// How the program was started. Chosen once, before the first scene.
struct StartOptions {
  /// A development build: shows diagnostics and stops at faults that a player's build only reports.
  bool development = false;
  /// The first scene waits for a press on its button.
  bool stopsAtDiagnostics = false;
  /// A fresh save that begins on this level index.
  std::optional<int> level;
};

/// What the system tells the application. Raised by the program.
struct ApplicationEvents {
  Event<bool> OnPause;
  Event<bool> OnFocus;
};
