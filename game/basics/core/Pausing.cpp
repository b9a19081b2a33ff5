#include "game/basics/core/Pausing.h"

#include "engine/base/Event.h"
#include "engine/base/Routine.h"
#include "game/basics/core/StartOptions.h"

namespace {

class SingletonPausingComponent final : public Initializable {
 public:
  SingletonPausingComponent(ApplicationEvents& application, All<ISingletonPausable> pausables)
      : application_(application), pausables_(pausables) {}
  void Initialize() override {
    subscriptions_.On(application_.OnPause, [this](bool paused) {
      for (ISingletonPausable* pausable : pausables_) pausable->OnApplicationPause(paused);
    });
  }

 private:
  ApplicationEvents& application_;
  All<ISingletonPausable> pausables_;
  Subscriptions subscriptions_;
};

class GamePausingComponent final : public Initializable {
 public:
  GamePausingComponent(ApplicationEvents& application, Routines& routines, All<IPausable> pausables,
                       All<IFocusable> focusables)
      : application_(application), routines_(routines), pausables_(pausables), focusables_(focusables) {}

  void Initialize() override { routines_.Start(Begin()); }

 private:
  Routine Begin() {
    co_await NextFrame();
    co_await NextFrame();
    subscriptions_.On(application_.OnPause, [this](bool paused) {
      for (IPausable* pausable : pausables_) pausable->OnApplicationPause(paused);
    });
    subscriptions_.On(application_.OnFocus, [this](bool hasFocus) {
      for (IFocusable* focusable : focusables_) focusable->OnApplicationFocus(hasFocus);
    });
  }

  ApplicationEvents& application_;
  Routines& routines_;
  All<IPausable> pausables_;
  All<IFocusable> focusables_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindSingletonPausing(Container& container) {
  container.Single<SingletonPausingComponent>();
}
void BindGamePausing(Container& container) {
  container.Single<GamePausingComponent>();
}
