#pragma once
#include <cstdint>
#include <filesystem>
#include <memory>
#include <optional>
#include <string>

#include "program/Program.h"
#include "robot/Play.h"
#include "robot/Script.h"
#include "robot/TextWatch.h"

/// How far a script has come, and how the game starts next. It outlives the game's processes, in memory that they
/// share: so it holds no pointers.
struct ScriptProgress {
  std::size_t next = 0;   // the step that comes next
  std::int64_t time = 0;  // ticks at which the game's clock goes on
  bool killed = false;

  // Of the next start alone.
  std::optional<int> level;             // a fresh save that begins on this level, counted from 1
  std::optional<BonusLevelType> world;  // to begin in

  // Of each start from now on.
  bool guide = false;    // the player is new
  char screen[32] = "";  // one of the ready screens, alone
  char data[4096] = "";  // where the save is kept

  void SetScreen(const std::string& name) { Set(screen, name); }
  void SetData(const std::filesystem::path& folder) { Set(data, folder.string()); }

 private:
  template <std::size_t Size>
  static void Set(char (&place)[Size], const std::string& text) {
    place[text.copy(place, Size - 1)] = '\0';
  }
};

/// One life of the game in a script: a process, in which steps may end the game and start it anew. A film and the watch
/// over texts go on after that.
class ScriptLife {
 public:
  ScriptLife(const ScriptPlayer::Settings& settings, ScriptProgress& progress)
      : settings_(settings), progress_(progress) {}
  ScriptLife(const ScriptLife&) = delete;

  /// Takes the steps that are left. Gives the exit code.
  int Run();

  /// Ends the game. The next one begins with a fresh save, on this level, counted from 1.
  void Renew(int level, bool guide = false, const std::string& screen = "");
  /// Ends the game. The next one has its save there.
  void MoveTo(const std::filesystem::path& data);
  /// The player goes, sets the device's date ahead (or back) and returns.
  void Jump(double seconds);
  /// As a crash would end it, in the middle of its process.
  void Kill();

  /// Draws a frame, and gives the machine that shows it.
  Machine& Draw();
  /// Keeps a picture every so many seconds from now on, of the start too.
  void Film(const std::filesystem::path& folder, double seconds);
  void WatchTexts();

 private:
  struct Game {
    Game(std::unique_ptr<Machine> on, Program::Settings settings)
        : machine(std::move(on)), program(*machine, std::move(settings)), play(program) {}
    std::unique_ptr<Machine> machine;
    Program program;
    Play play;
    std::optional<TextWatch> texts;
    Subscriptions subscriptions;
  };
  struct Pictures {
    std::filesystem::path folder;
    double every;     // seconds
    double next = 0;  // game time
    int number = 0;   // of the next one
  };

  void Take(const ScriptStep& step);
  /// Starts the game unless it plays already.
  Play& Begin();
  void End();
  Program::Settings StartSettings();
  void KeepTime();
  void TakePicture();

  const ScriptPlayer::Settings& settings_;
  ScriptProgress& progress_;
  std::optional<Pictures> film_;
  bool watchesTexts_ = false;
  std::optional<Game> game_;
};
