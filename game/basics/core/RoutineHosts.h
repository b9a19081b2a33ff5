#pragma once
#include <functional>

#include "engine/base/Routine.h"
#include "engine/compose/Container.h"

/// Where the services of a scene run what takes time. Everything ends with the scene.
class WaitingView {
 public:
  virtual ~WaitingView() = default;
  virtual RoutineId StartRoutine(Routine routine) = 0;
  virtual void StopRoutine(RoutineId id) = 0;
  /// Waits `delay`, then runs the action `count` times, every so many seconds; below 0 without end.
  virtual RoutineId ExecuteLoopInSeconds(float seconds, int count, std::function<void()> action, float delay = 0) = 0;
};
void BindWaitingView(Container& container);

/// The same for services that live as long as the program.
class SingletonRoutine {
 public:
  virtual ~SingletonRoutine() = default;
  virtual RoutineId SendRoutine(Routine routine) = 0;
  virtual void CancelRoutine(RoutineId id) = 0;
};
void BindSingletonRoutine(Container& container);
