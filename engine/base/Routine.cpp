#include "engine/base/Routine.h"

#include <algorithm>

#include "engine/base/Log.h"

void RoutineScheduler::Run(Pass pass) {
  auto& queue = waiting_[static_cast<int>(pass)];
  std::vector<Waiting> current;
  current.swap(queue);  // a wait that begins now is for the next pass
  for (Waiting& entry : current) {
    detail::RoutineRun& run = *entry.run;
    if (run.ended) continue;
    // Something that waits for a frame waits for another one than that in which it began.
    const bool early = pass == Pass::Frame && entry.frame == clock_.Frame();
    bool over = false;
    run.resuming = true;  // the condition may stop its own routine, whose frame holds it
    try {
      over = !early && run.wait->IsOver(clock_);
    } catch (const std::exception& error) {
      LogCaught("A condition of a routine failed", error);
      run.End();
    }
    run.resuming = false;
    if (run.ended) {
      run.FreeFrames();
    } else if (over) {
      run.Resume();
    } else {
      queue.push_back(std::move(entry));
    }
  }
}

RoutineId Routines::Start(Routine routine) {
  auto run = std::make_shared<detail::RoutineRun>(*this, ++scheduler_.lastId_);
  const RoutineId id{run->id};
  run->Push(std::move(routine));
  runs_.push_back(run);
  run->Resume();
  return id;
}

void Routines::Stop(RoutineId id) {
  const auto found = std::find_if(runs_.begin(), runs_.end(), [&](const auto& run) { return run->id == id.value; });
  if (found == runs_.end()) return;
  const std::shared_ptr<detail::RoutineRun> run = *found;
  run->End();
}

void Routines::StopAll() {
  while (!runs_.empty()) {
    const std::shared_ptr<detail::RoutineRun> run = runs_.back();
    run->End();
  }
}

bool Routines::IsRunning(RoutineId id) const {
  return std::any_of(runs_.begin(), runs_.end(), [&](const auto& run) { return run->id == id.value; });
}

namespace detail {

void RoutineWait::await_suspend(Routine::Handle handle) {
  RoutineRun& run = *handle.promise().run;
  if (Begin(run.scheduler.clock_)) return;  // over at once: the run goes on with the same frame
  run.wait = this;
  run.suspended = true;
  run.scheduler.waiting_[static_cast<int>(pass_)].push_back({run.shared_from_this(), run.scheduler.clock_.Frame()});
}

void NestedWait::await_suspend(Routine::Handle handle) {
  parent = handle;
  handle.promise().run->Push(std::move(routine));
}

void NestedWait::await_resume() {
  if (const std::exception_ptr error = std::exchange(parent.promise().nestedError, nullptr)) {
    std::rethrow_exception(error);
  }
}

RoutineRun& RunOf(Routine::Handle handle) {
  return *handle.promise().run;
}

void RoutineRun::ResumeAfter(std::function<void()> job, std::shared_ptr<std::exception_ptr> error, WorkerRun runs) {
  suspended = true;
  (scheduler.workers_.*runs)(std::move(job), [waiting = weak_from_this(), error](std::exception_ptr failed) {
    *error = failed;
    if (const auto alive = waiting.lock(); alive && !alive->ended) alive->Resume();
  });
}

void RoutineRun::Resume() {
  const std::shared_ptr<RoutineRun> self = shared_from_this();
  resuming = true;
  suspended = false;
  while (!ended && !suspended) {
    const Routine::Handle top = frames.back();
    top.promise().run = this;
    top.resume();
    if (!top.done()) continue;
    const std::exception_ptr error = top.promise().error;
    frames.pop_back();
    top.destroy();
    if (!frames.empty()) {
      frames.back().promise().nestedError = error;
      continue;
    }
    if (error) {
      try {
        std::rethrow_exception(error);
      } catch (const std::exception& failure) {
        LogCaught("A routine ended with an error", failure);
      } catch (...) {
        LogError("A routine ended with an error");
      }
    }
    if (!ended) End();
  }
  resuming = false;
  if (ended) FreeFrames();
}

void RoutineRun::End() {
  if (ended) return;
  ended = true;
  const std::shared_ptr<RoutineRun> self = shared_from_this();
  std::erase(host->runs_, self);
  if (!resuming) FreeFrames();
}

void RoutineRun::FreeFrames() {
  while (!frames.empty()) {
    const Routine::Handle top = frames.back();
    frames.pop_back();
    top.destroy();
  }
}

}  // namespace detail
