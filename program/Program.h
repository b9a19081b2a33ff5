#pragma once
#include <filesystem>
#include <memory>
#include <optional>
#include <string_view>

#include "engine/content/Content.h"
#include "engine/physics/PhysicsWorld.h"
#include "engine/scene/Runner.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/text/Letters.h"
#include "game/basics/core/DataFolder.h"
#include "game/basics/core/Figures.h"
#include "game/basics/core/StartOptions.h"
#include "program/Folders.h"
#include "program/Machine.h"

/// The whole game on a machine, from its first scene on.
class Program {
 public:
  struct Settings {
    std::filesystem::path content;  // the baked content
    std::filesystem::path data;     // where the player's data lives
    StartOptions start;
    std::uint64_t seed = 1;
    /// The clock follows the frames from this moment on, whatever they take. Without it the system's clock counts.
    std::optional<DateTime> frameTime;
  };
  /// Throws std::runtime_error when another game already plays with this data.
  Program(Machine& machine, Settings settings);
  Program(const Program&) = delete;
  ~Program();

  /// One game frame of 1/60 s.
  void RunFrame(bool draw) { runner_.RunFrame(draw); }
  /// Waits for the workers: frames that follow each other without a pause would else run ahead of them.
  void FinishWork() { runner_.EngineServices().Get<Workers>().Collect(true); }
  void PassTime(double seconds) { runner_.PassTime(seconds); }
  bool IsQuitting() const { return runner_.IsQuitting(); }
  /// Whether somebody has tried to start the game once more since the last call.
  bool TakeSecondStart() { return lock_.TakeVisit(); }
  /// The application goes to the background (true) or returns (false).
  void Pause(bool paused);

  InputQueue& Input() { return input_; }
  UiSystem& Ui() { return *ui_; }
  Content& GetContent() { return *content_; }
  Scenes& GetScenes() { return runner_.EngineServices().Get<Scenes>(); }
  Clock& GetClock() { return runner_.EngineServices().Get<Clock>(); }
  /// The services of the scene that is played; those of the project when it has none of its own.
  Container& Services() { return GetScenes().Active().Services(); }

  /// A value by its name: a game property, or a figure that some service offers.
  std::optional<double> Figure(std::string_view name);

 private:
  Machine& machine_;
  ComponentTypes types_;
  std::unique_ptr<Content> content_;
  InputQueue input_;
  DataFolder folder_;
  FolderLock lock_;
  StartOptions start_;
  ApplicationEvents application_;
  double savePatience_;  // seconds that a pause waits for the disk
  Runner runner_;
  std::unique_ptr<Assets> assets_;
  std::unique_ptr<Letters> letters_;
  std::unique_ptr<ViewSystem> view_;
  std::unique_ptr<PhysicsWorld> physics_;
  std::unique_ptr<UiSystem> ui_;
  std::vector<const FigureSource*> figures_;  // of the scene that is played; empty until somebody asks
  Subscriptions subscriptions_;
};
