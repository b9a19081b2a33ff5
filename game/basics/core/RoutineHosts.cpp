#include "game/basics/core/RoutineHosts.h"

namespace {

class WaitingComponent final : public WaitingView {
 public:
  explicit WaitingComponent(Routines& routines) : routines_(routines) {}
  RoutineId StartRoutine(Routine routine) override { return routines_.Start(std::move(routine)); }
  void StopRoutine(RoutineId id) override { routines_.Stop(id); }
  RoutineId ExecuteLoopInSeconds(float seconds, int count, std::function<void()> action, float delay) override {
    return routines_.Start(Loop(seconds, count, std::move(action), delay));
  }

 private:
  static Routine Loop(float seconds, int count, std::function<void()> action, float delay) {
    co_await Seconds(delay);
    for (int i = 0; count < 0 || i < count; ++i) {
      action();
      co_await Seconds(seconds);
    }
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

}  // namespace

void BindWaitingView(Container& container) {
  container.Single<WaitingComponent>().As<WaitingView>();
}
void BindSingletonRoutine(Container& container) {
  container.Single<SingletonRoutineComponent>().As<SingletonRoutine>();
}
