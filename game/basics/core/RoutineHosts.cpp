#include "game/basics/core/RoutineHosts.h"

namespace {

Routine Loop(float seconds, int count, std::function<void()> action) {
  for (int i = 0; count < 0 || i < count; ++i) {
    action();
    co_await Seconds(seconds);
  }
}

class WaitingComponent final : public WaitingView {
 public:
  explicit WaitingComponent(Routines& routines) : routines_(routines) {}
  RoutineId StartRoutine(Routine routine) override { return routines_.Start(std::move(routine)); }
  void StopRoutine(RoutineId id) override { routines_.Stop(id); }
  RoutineId ExecuteLoopInSeconds(float seconds, int count, std::function<void()> action, float delay) override {
    return routines_.Start(DelayedLoop(seconds, count, std::move(action), delay));
  }

 private:
  static Routine DelayedLoop(float seconds, int count, std::function<void()> action, float delay) {
    co_await Seconds(delay);
    Routine loop = Loop(seconds, count, std::move(action));
    co_await std::move(loop);
  }
  Routines& routines_;
};

class SingletonRoutineComponent final : public SingletonRoutine {
 public:
  explicit SingletonRoutineComponent(Routines& routines) : routines_(routines) {}
  RoutineId SendRoutine(Routine routine) override { return routines_.Start(std::move(routine)); }
  void CancelRoutine(RoutineId id) override { routines_.Stop(id); }

 private:
  Routines& routines_;
};

class PendingComponent final : public Pending {
 public:
  explicit PendingComponent(Routines& routines) : routines_(routines) {}
  void ExecuteInSeconds(float seconds, std::function<void()> action) override {
    routines_.Start(Once(seconds, std::move(action)));
  }
  void ExecuteLoopInSeconds(float seconds, int count, std::function<void()> action) override {
    routines_.Start(Loop(seconds, count, std::move(action)));
  }

 private:
  static Routine Once(float seconds, std::function<void()> action) {
    co_await Seconds(seconds);
    action();
  }
  Routines& routines_;
};

}  // namespace

void BindWaitingView(Container& container) {
  container.Single<WaitingComponent>().As<WaitingView>();
}
void BindSingletonRoutine(Container& container) {
  container.Single<SingletonRoutineComponent>().As<SingletonRoutine>();
}
void BindPending(Container& container) {
  container.Single<PendingComponent>().As<Pending>();
}
