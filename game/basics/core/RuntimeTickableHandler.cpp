#include "game/basics/core/RuntimeTickableHandler.h"

#include <algorithm>

namespace {

class RuntimeTickableHandlerImpl final : public RuntimeTickableHandler, public Tickable {
 public:
  void Register(Tickable& tickable) override { needAdd_.push_back(&tickable); }
  /// At once: whoever leaves may be gone before the next tick.
  void Unregister(Tickable& tickable) override {
    std::replace(tickables_.begin(), tickables_.end(), &tickable, static_cast<Tickable*>(nullptr));
    std::erase(needAdd_, &tickable);
  }
  void Tick() override {
    for (Tickable* const& tickable : tickables_) {
      if (tickable) tickable->Tick();
    }
    std::erase(tickables_, nullptr);
    tickables_.insert(tickables_.end(), needAdd_.begin(), needAdd_.end());
    needAdd_.clear();
  }

 private:
  std::vector<Tickable*> tickables_, needAdd_;
};

}  // namespace

void BindRuntimeTickableHandler(Container& container) {
  container.Single<RuntimeTickableHandlerImpl>().As<RuntimeTickableHandler>();
}
