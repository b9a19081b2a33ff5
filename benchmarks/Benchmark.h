#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "program/Folders.h"
#include "robot/Play.h"

/// One measurement, under the name by which it is called. It prints its figures with Print.
///
///   const Benchmark drone("drone", [] { ... });     // in any file of this folder
class Benchmark {
 public:
  Benchmark(std::string_view name, void (*run)()) : name(name), run(run) { All().push_back(this); }
  Benchmark(const Benchmark&) = delete;
  const std::string_view name;
  void (*const run)();

  static std::vector<const Benchmark*>& All();
};

/// A line "name value unit".
void Print(std::string_view name, double value, std::string_view unit);

/// Lines for the mean ("name"), for what 99 in 100 stay below ("name-99") and for the longest, milliseconds.
void PrintTimes(const std::string& name, std::vector<double> all);

/// Milliseconds that the call takes.
double Milliseconds(const std::function<void()>& call);
/// ...on average, without the slowest tenth: other work on the machine does not count.
double MillisecondsEach(int times, const std::function<void()>& call);
/// Memory of this process that is in use, MB.
double ResidentMemory();

/// The game on the island, over a save of its own.
struct Game {
  /// Frames: each frame counts as 1/60 s and waits for the workers. Real: as a player's game runs.
  enum class Time { Frames, Real };
  /// `kinds`: of levels; none: those that players get. `screen`: one of the ready screens, alone.
  explicit Game(std::unique_ptr<Machine> machine = MakeNullMachine({}), Time time = Time::Frames,
                std::optional<LevelSequenceType> kinds = LevelSequenceType::Cube, int level = 1,
                std::string_view screen = "");
  TemporaryData data;
  std::unique_ptr<Machine> machine;
  std::unique_ptr<Program> program;
  std::unique_ptr<Play> play;
};

/// 540 x 960 pixels on a renderer that shows nothing, at a low quality.
std::unique_ptr<Machine> MakePictureMachine();

/// Blocks of 4,096 cubes, broken into single ones, in place of what stood on the level.
void PlaceCubes(Game& game, int blocks);
void PlaceCollectables(Game& game, int count);
