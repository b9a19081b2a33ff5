#pragma once
#include <coroutine>
#include <cstdint>
#include <exception>
#include <functional>
#include <memory>
#include <optional>
#include <tuple>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Workers.h"

/// A flow that takes time, written as it happens:
///
///   Routine ShowImpl::Fade(float seconds) {
///     co_await Seconds(seconds);                        // game time; 0 is the next frame
///     co_await Until([this] { return ready_; });        // asked at once, then once a frame
///     int which = co_await UntilFor(5, ready, failed);  // 0: the time is up, else the number of the condition
///     co_await Blink();                                 // another routine, to its end
///   }
///   routines_.Start(Fade(0.3f));
///
/// Write routines as member functions that take their parameters by value, never as lambdas that capture. Give a record
/// that owns memory, and a lambda that captures a string or a list, a name in the line before a `co_await`: g++ 12
/// frees such temporaries twice.
class Routine;

/// Runs routines and ends them with itself. The project, a scene and any scene object have one.
class Routines;

struct RoutineId {
  std::uint64_t value = 0;  // 0: none
  explicit operator bool() const { return value != 0; }
  friend bool operator==(RoutineId, RoutineId) = default;
};

namespace detail {
struct NestedWait;
struct RoutineRun;
class RoutineWait;
}  // namespace detail

/// Resumes waiting routines at their places in the frame. For the frame loop alone.
class RoutineScheduler {
 public:
  enum class Pass { PhysicsStep, Frame, EndOfFrame };

  RoutineScheduler(Clock& clock, Workers& workers) : clock_(clock), workers_(workers) {}
  RoutineScheduler(const RoutineScheduler&) = delete;

  void Run(Pass pass);

 private:
  friend class Routines;
  friend class detail::RoutineWait;
  friend struct detail::RoutineRun;
  struct Waiting {
    std::shared_ptr<detail::RoutineRun> run;
    std::int64_t frame;
  };
  Clock& clock_;
  Workers& workers_;
  std::vector<Waiting> waiting_[3];
  std::uint64_t lastId_ = 0;
};

class Routine {
 public:
  struct promise_type;
  using Handle = std::coroutine_handle<promise_type>;

  Routine(Routine&& other) noexcept : handle_(std::exchange(other.handle_, nullptr)) {}
  Routine& operator=(Routine&& other) noexcept {
    std::swap(handle_, other.handle_);
    return *this;
  }
  ~Routine() {
    if (handle_) handle_.destroy();
  }

  /// Another routine runs it to its end; its error is thrown there.
  detail::NestedWait operator co_await() &&;

 private:
  friend class Routines;
  friend struct detail::RoutineRun;
  explicit Routine(Handle handle) : handle_(handle) {}
  Handle handle_;
};

class Routines {
 public:
  explicit Routines(RoutineScheduler& scheduler) : scheduler_(scheduler) {}
  Routines(const Routines&) = delete;
  ~Routines() { StopAll(); }

  /// Runs the routine up to its first wait, inside this call.
  RoutineId Start(Routine routine);
  /// Frees what the routine holds, nested ones too. One that stops itself goes at its next wait.
  void Stop(RoutineId id);
  void StopAll();
  bool IsRunning(RoutineId id) const;
  int Count() const { return static_cast<int>(runs_.size()); }

 private:
  friend struct detail::RoutineRun;
  RoutineScheduler& scheduler_;
  std::vector<std::shared_ptr<detail::RoutineRun>> runs_;
};

namespace detail {

/// What a suspended routine waits for. It lives in the routine's own frame.
class RoutineWait {
 public:
  RoutineWait(const RoutineWait&) = delete;

  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Handle handle);

 protected:
  explicit RoutineWait(RoutineScheduler::Pass pass) : pass_(pass) {}
  virtual ~RoutineWait() = default;
  /// Called once, when the wait begins; true ends it at once.
  virtual bool Begin(const Clock&) { return false; }
  /// Asked in every pass after the one in which the wait began.
  virtual bool IsOver(const Clock&) { return true; }

 private:
  friend class ::RoutineScheduler;
  friend struct RoutineRun;
  RoutineScheduler::Pass pass_;
};

/// Workers::Run or Workers::RunWeb.
using WorkerRun = void (Workers::*)(std::function<void()>, std::function<void(std::exception_ptr)>);

struct RoutineRun : std::enable_shared_from_this<RoutineRun> {
  RoutineRun(Routines& host, std::uint64_t id) : host(&host), scheduler(host.scheduler_), id(id) {}
  ~RoutineRun() { FreeFrames(); }
  void Resume();
  void End();  // leaves the host; frames are freed now, or after the running one has suspended
  void FreeFrames();
  /// Goes on once the job is done, on the worker thread that `runs` it.
  void ResumeAfter(std::function<void()> job, std::shared_ptr<std::exception_ptr> error, WorkerRun runs);
  void Push(Routine routine) { frames.push_back(std::exchange(routine.handle_, nullptr)); }

  Routines* host;
  RoutineScheduler& scheduler;
  std::uint64_t id;
  std::vector<Routine::Handle> frames;  // the outermost first
  RoutineWait* wait = nullptr;
  bool resuming = false;
  bool suspended = false;  // it waits for something, or for a worker
  bool ended = false;
};

class SecondsWait final : public RoutineWait {
 public:
  explicit SecondsWait(double seconds) : RoutineWait(RoutineScheduler::Pass::Frame), seconds_(seconds) {}
  void await_resume() const noexcept {}

 private:
  bool Begin(const Clock& clock) override {
    endTick_ = clock.GameTicks() + seconds_ * Clock::TicksPerSecond;
    return false;
  }
  bool IsOver(const Clock& clock) override { return clock.GameTicks() >= endTick_ - 1e-3; }
  double seconds_;
  double endTick_ = 0;
};

class PassWait final : public RoutineWait {
 public:
  explicit PassWait(RoutineScheduler::Pass pass) : RoutineWait(pass) {}
  void await_resume() const noexcept {}
};

/// A condition is kept by value. One that owns memory must have a name (see Routine).
template <class Condition>
concept WaitCondition = std::is_invocable_r_v<bool, Condition&> &&
    (std::is_lvalue_reference_v<Condition> || std::is_trivially_destructible_v<Condition>);

template <class Condition>
class UntilWait final : public RoutineWait {
 public:
  explicit UntilWait(Condition condition) : RoutineWait(RoutineScheduler::Pass::Frame), condition_(condition) {}
  void await_resume() const noexcept {}

 private:
  bool Begin(const Clock&) override { return condition_(); }
  bool IsOver(const Clock&) override { return condition_(); }
  Condition condition_;
};

template <class... Conditions>
class UntilForWait final : public RoutineWait {
 public:
  explicit UntilForWait(double seconds, Conditions... conditions)
      : RoutineWait(RoutineScheduler::Pass::Frame), secondsLeft_(seconds), conditions_(conditions...) {}
  int await_resume() const noexcept { return result_; }

 private:
  bool Begin(const Clock& clock) override { return IsOver(clock); }
  bool IsOver(const Clock& clock) override {
    secondsLeft_ -= static_cast<double>(clock.DeltaTime());
    result_ = 0;
    if (secondsLeft_ <= 1e-6) return true;
    const bool holds =
        std::apply([this](auto&... condition) { return ((++result_, condition()) || ...); }, conditions_);
    return holds;
  }
  double secondsLeft_;
  std::tuple<Conditions...> conditions_;
  int result_ = 0;
};

RoutineRun& RunOf(Routine::Handle handle);

template <class Function>
class WorkerWait {
  using Result = std::invoke_result_t<Function&>;
  using Kept = std::conditional_t<std::is_void_v<Result>, bool, Result>;
  struct State {
    Function function;
    std::optional<Kept> result;
  };

 public:
  WorkerWait(Function function, WorkerRun runs)
      : state_(std::make_shared<State>(State{std::move(function), std::nullopt})), runs_(runs) {}
  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Handle handle) {
    auto job = [state = state_] {
      if constexpr (std::is_void_v<Result>) {
        state->function();
      } else {
        state->result = state->function();
      }
    };
    RunOf(handle).ResumeAfter(std::move(job), error_, runs_);
  }
  Result await_resume() {
    if (*error_) std::rethrow_exception(*error_);
    if constexpr (!std::is_void_v<Result>) return std::move(*state_->result);
  }

 private:
  std::shared_ptr<State> state_;  // outlives the routine when that is stopped meanwhile
  std::shared_ptr<std::exception_ptr> error_ = std::make_shared<std::exception_ptr>();
  WorkerRun runs_;
};

struct NestedWait {
  Routine routine;
  Routine::Handle parent = nullptr;
  bool await_ready() const noexcept { return false; }
  void await_suspend(Routine::Handle handle);
  void await_resume();
};

}  // namespace detail

/// Game time; 0 is the next frame.
inline detail::SecondsWait Seconds(double seconds) {
  return detail::SecondsWait(seconds);
}
inline detail::PassWait NextFrame() {
  return detail::PassWait(RoutineScheduler::Pass::Frame);
}
/// After this frame has been drawn.
inline detail::PassWait EndOfFrame() {
  return detail::PassWait(RoutineScheduler::Pass::EndOfFrame);
}
/// After the contacts of the next physics step.
inline detail::PassWait PhysicsStep() {
  return detail::PassWait(RoutineScheduler::Pass::PhysicsStep);
}

/// Asked at once, then once a frame. A condition that holds at once does not wait.
template <detail::WaitCondition Condition>
auto Until(Condition&& condition) {
  return detail::UntilWait<std::decay_t<Condition>>(condition);
}

/// Until the first condition holds, but no longer than `seconds` of game time. Gives 0 when the time is up, else the
/// number of the condition, from 1. Time is counted first.
template <detail::WaitCondition... Conditions>
auto UntilFor(double seconds, Conditions&&... conditions) {
  return detail::UntilForWait<std::decay_t<Conditions>...>(seconds, conditions...);
}

/// Runs the function on a worker thread and comes back to the main one with its result, or its error.
template <class Function>
requires std::is_lvalue_reference_v<Function> || std::is_trivially_destructible_v<Function>
auto Worker(Function&& function) {
  return detail::WorkerWait<std::decay_t<Function>>(function, &Workers::Run);
}
/// The same for a function that waits for an answer from the web.
template <class Function>
requires std::is_lvalue_reference_v<Function> || std::is_trivially_destructible_v<Function>
auto WebWorker(Function&& function) {
  return detail::WorkerWait<std::decay_t<Function>>(function, &Workers::RunWeb);
}

inline detail::NestedWait Routine::operator co_await() && {
  return {std::move(*this)};
}

struct Routine::promise_type {
  detail::RoutineRun* run = nullptr;
  std::exception_ptr error;        // what ended this routine
  std::exception_ptr nestedError;  // what ended the one that it waited for

  Routine get_return_object() { return Routine(Handle::from_promise(*this)); }
  std::suspend_always initial_suspend() noexcept { return {}; }
  std::suspend_always final_suspend() noexcept { return {}; }
  void return_void() {}
  void unhandled_exception() { error = std::current_exception(); }
};
