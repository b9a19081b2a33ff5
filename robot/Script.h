#pragma once
#include <filesystem>
#include <functional>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "program/Machine.h"
#include "program/Options.h"

struct ScriptCommand;

/// One step of a scripted play: "drive 0 30".
struct ScriptStep {
  int line = 0;
  std::string text;  // without its comment
  std::vector<std::string> words;
  const ScriptCommand* command = nullptr;
};

/// Throws std::runtime_error with the line of the first step that does not exist or lacks something.
std::vector<ScriptStep> ReadScript(const std::filesystem::path& file);

/// Plays a script, prints each step, and gives the exit code: 0 when all steps worked out. Each life of the game is a
/// process of its own, so that `kill` ends it as a crash would.
class ScriptPlayer {
 public:
  struct Settings {
    std::vector<ScriptStep> steps;
    Options options;
    std::filesystem::path content;
    std::function<std::unique_ptr<Machine>()> makeMachine;  // called in the game's process
  };
  explicit ScriptPlayer(Settings settings) : settings_(std::move(settings)) {}
  int Run();

 private:
  Settings settings_;
};
