#include "game/showroom/pieces/Pending.h"

#include "game/basics/core/RoutineHosts.h"

namespace {

class PendingImpl final : public Pending {
 public:
  explicit PendingImpl(WaitingView& waiting) : waiting_(waiting) {}
  void ExecuteInSeconds(float seconds, std::function<void()> action) override {
    waiting_.ExecuteLoopInSeconds(seconds, 1, std::move(action), seconds);
  }
  void ExecuteLoopInSeconds(float seconds, int count, std::function<void()> action) override {
    waiting_.ExecuteLoopInSeconds(seconds, count, std::move(action));
  }

 private:
  WaitingView& waiting_;
};

}  // namespace

void BindPending(Container& container) {
  container.Single<PendingImpl>().As<Pending>();
}
