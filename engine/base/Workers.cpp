#include "engine/base/Workers.h"

#include <algorithm>
#include <condition_variable>
#include <cstdint>
#include <deque>
#include <mutex>
#include <thread>
#include <utility>
#include <vector>

#include "engine/base/Log.h"

namespace {

class WorkersImpl final : public Workers {
 public:
  ~WorkersImpl() override {
    {
      const std::scoped_lock lock(mutex_);
      ending_ = true;
    }
    changed_.notify_all();
  }

  void Run(std::function<void()> job, std::function<void(std::exception_ptr)> done) override {
    Add(files_, std::move(job), std::move(done));
  }
  void RunWeb(std::function<void()> job, std::function<void(std::exception_ptr)> done) override {
    Add(web_, std::move(job), std::move(done));
  }

  void Collect(bool wait) override {
    std::vector<Job> finished;
    {
      std::unique_lock lock(mutex_);
      if (wait) changed_.wait(lock, [this] { return open_ == finished_.size(); });
      finished.swap(finished_);
      open_ -= finished.size();
    }
    std::ranges::sort(finished, {}, &Job::number);
    for (Job& job : finished) Guarded("Workers", [&] { job.done(job.error); });
  }

 private:
  struct Job {
    std::uint64_t number;
    std::function<void()> run;
    std::function<void(std::exception_ptr)> done;
    std::exception_ptr error;
  };

  /// One thread each: jobs of a queue end in the order in which they began, and two saves of one file never meet.
  struct Queue {
    explicit Queue(WorkersImpl& workers) : thread([this, &workers] { workers.Work(*this); }) {}
    std::deque<Job> waiting;
    std::jthread thread;  // last: it uses all of the above
  };

  void Add(Queue& queue, std::function<void()> job, std::function<void(std::exception_ptr)> done) {
    {
      const std::scoped_lock lock(mutex_);
      queue.waiting.push_back({++lastNumber_, std::move(job), std::move(done), nullptr});
      ++open_;
    }
    changed_.notify_all();
  }

  void Work(Queue& queue) {
    std::unique_lock lock(mutex_);
    while (true) {
      changed_.wait(lock, [&] { return ending_ || !queue.waiting.empty(); });
      if (queue.waiting.empty()) return;
      Job job = std::move(queue.waiting.front());
      queue.waiting.pop_front();
      lock.unlock();
      try {
        job.run();
      } catch (...) {
        job.error = std::current_exception();
      }
      job.run = nullptr;
      lock.lock();
      finished_.push_back(std::move(job));
      changed_.notify_all();
    }
  }

  std::mutex mutex_;
  std::condition_variable changed_;
  std::vector<Job> finished_;
  std::uint64_t lastNumber_ = 0;
  std::size_t open_ = 0;  // started and not yet collected
  bool ending_ = false;
  Queue files_{*this};  // last: their threads use all of the above
  Queue web_{*this};
};

}  // namespace

std::unique_ptr<Workers> MakeWorkers() {
  return std::make_unique<WorkersImpl>();
}
