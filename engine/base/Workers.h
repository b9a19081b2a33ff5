#pragma once
#include <functional>
#include <memory>

/// Threads for work that would hold up a frame: reading, writing and parsing files, building large meshes.
/// A job gets copies or what nobody else touches; it comes back to the main thread before its result is used. Any
/// thread may start one: so what an outside service says on a thread of its own comes to the main one.
class Workers {
 public:
  virtual ~Workers() = default;

  /// Runs `job` on a worker and then `done` on the main thread, in a later frame. A job that throws gives its error to
  /// `done`.
  virtual void Run(std::function<void()> job, std::function<void(std::exception_ptr)> done) = 0;

  /// The same for a job that waits for an answer from the web. It has a thread of its own, so that a slow answer holds
  /// up no save, picture or sound.
  virtual void RunWeb(std::function<void()> job, std::function<void(std::exception_ptr)> done) = 0;

  /// Runs the `done` of finished jobs, in the order in which they were started. With `wait`, all started jobs finish
  /// first: a play with a false clock comes out the same each time.
  virtual void Collect(bool wait) = 0;
};

std::unique_ptr<Workers> MakeWorkers();
