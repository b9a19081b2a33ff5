#include "game/basics/start/SessionStartTracker.h"

#include <unordered_set>

namespace {

class SessionStartTrackerImpl final : public SessionStartTracker {
 public:
  bool IsStarted(TypeKey requester) override { return !utilized_.contains(requester); }
  void Utilize(TypeKey requester) override { utilized_.insert(requester); }

 private:
  std::unordered_set<TypeKey> utilized_;
};

}  // namespace

void BindSessionStartTracker(Container& container) {
  container.Single<SessionStartTrackerImpl>().As<SessionStartTracker>();
}
