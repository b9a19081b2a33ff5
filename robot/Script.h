#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "program/Machine.h"
#include "program/Options.h"

/// One step of a scripted play: "drive 0 30".
struct ScriptStep {
  int line = 0;
  std::string text;  // without its comment
  std::vector<std::string> words;
};

/// Throws std::runtime_error with the line of the first step that does not exist or lacks something.
std::vector<ScriptStep> ReadScript(const std::filesystem::path& file);

/// Plays a script, prints each step, and gives the exit code: 0 when all steps worked out. Each life of the game is a
/// process of its own, so that `kill` ends it as a crash would.
class ScriptPlayer {
 public:
  using MakeMachine = std::function<std::unique_ptr<Machine>()>;

  /// `machine` is called in the game's process.
  ScriptPlayer(std::vector<ScriptStep> steps, Options options, std::filesystem::path content, MakeMachine machine);
  int Run();

 private:
  struct Shared;  // by all lives
  int Live(Shared& shared);

  std::vector<ScriptStep> steps_;
  Options options_;
  std::filesystem::path content_;
  MakeMachine machine_;
};
