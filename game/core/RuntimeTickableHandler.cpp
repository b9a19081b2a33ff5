#include "game/core/RuntimeTickableHandler.h"

#include <algorithm>

namespace {

class RuntimeTickableHandlerImpl final : public RuntimeTickableHandler, public Tickable {
 public:
  void Register(Tickable& tickable) override { needAdd_.push_back(&tickable); }
  void Unregister(Tickable& tickable) override { needRemoved_.push_back(&tickable); }
  void Tick() override {
    for (Tickable* tickable : tickables_) tickable->Tick();
    tickables_.insert(tickables_.end(), needAdd_.begin(), needAdd_.end());
    for (const Tickable* tickable : needRemoved_) {
      const auto found = std::find(tickables_.begin(), tickables_.end(), tickable);
      if (found != tickables_.end()) tickables_.erase(found);
    }
    needAdd_.clear();
    needRemoved_.clear();
  }

 private:
  std::vector<Tickable*> tickables_, needAdd_, needRemoved_;
};

}  // namespace

void BindRuntimeTickableHandler(Container& container) {
  container.Single<RuntimeTickableHandlerImpl>().As<RuntimeTickableHandler>();
}
