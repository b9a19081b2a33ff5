#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Routine.h"
#include "engine/base/Tween.h"
#include "engine/base/Workers.h"
#include "engine/compose/Container.h"
#include "engine/scene/Scenes.h"

/// A part of the engine that has its turn in each frame: input, physics, animations, layout, drawing. Each override is
/// called at its place in the order that Runner gives.
class FrameSystem {
 public:
  virtual ~FrameSystem() = default;
  /// Clicks and sticks since the last frame.
  virtual void ReadInput() {}
  /// Bodies move by one physics step; contacts are collected, then raised.
  virtual void StepPhysics() {}
  virtual void Animate() {}
  virtual void Layout() {}
  virtual void Draw() {}
  /// The active scene's objects are gone; so goes what else belonged to it.
  virtual void SceneEnded() {}
};

/// Runs the game in frames of 1/60 s. The order inside a frame is behaviour that many rules rely on:
///
///   1. input                                              5. animations
///   2. physics steps that are due, each: fixed ticks,     6. late ticks (the camera), then the components that
///      bodies, contacts, routines that wait for a step       follow the frame
///   3. ticks, components, tweens                          7. layout, drawing, routines that wait for the end
///   4. routines                                           8. what was destroyed goes; another scene takes over
///
/// Ticks run in the project's container first, then in the scene's.
class Runner {
 public:
  struct Settings {
    std::unique_ptr<TimeSource> time;
    std::uint64_t seed = 1;
    /// Workers finish within the frame in which they are asked, so that a play comes out the same each time.
    bool waitForWorkers = false;
  };
  explicit Runner(Settings settings);
  Runner(const Runner&) = delete;
  ~Runner();

  /// Holds the engine's parts for everything above: Clock, Random, Tweens, Workers, RoutineScheduler, Scenes, and what
  /// the program adds. The project's container is its child.
  Container& EngineServices() { return engine_; }
  Container& ProjectServices() { return project_; }

  void SetSceneSource(SceneSource& source);
  /// In the order in which they have their turn.
  void AddSystem(FrameSystem& system) { systems_.push_back(&system); }

  /// Ends the frame in which it is called; nothing is saved by that.
  void Quit() { quitting_ = true; }
  bool IsQuitting() const { return quitting_; }

  /// Ends all scenes and services. Whoever made the systems calls it before they go.
  void End();

  /// One game frame. Without `draw` nothing is shown of it.
  void RunFrame(bool draw);
  /// Time goes by while nobody plays: what waits goes on, and the project's services tick. An hour takes moments.
  void PassTime(double seconds);

 private:
  class ScenesImpl;

  Clock clock_;
  Random random_;
  Tweens tweens_;
  std::unique_ptr<Workers> workers_;
  RoutineScheduler scheduler_;
  bool waitForWorkers_;
  bool quitting_ = false;
  std::uint32_t turn_ = 0;  // of the components
  Container engine_{"engine"};
  Container project_{"project", &engine_};
  std::vector<FrameSystem*> systems_;
  std::unique_ptr<ScenesImpl> scenes_;
};
