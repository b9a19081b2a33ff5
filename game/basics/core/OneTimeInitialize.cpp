#include "game/basics/core/OneTimeInitialize.h"

#include "game/basics/core/KeyValueStore.h"

namespace {

class OneTimeInitializeImpl final : public OneTimeInitialize {
 public:
  explicit OneTimeInitializeImpl(KeyValueStore& store) : store_(store) {}
  bool IsMarked(const std::string& name) const override { return store_.GetInt("OTI_" + name) == 1; }
  void Mark(const std::string& name, bool value) override { store_.SetInt("OTI_" + name, value); }

 private:
  KeyValueStore& store_;
};

}  // namespace

void BindOneTimeInitialize(Container& container) {
  container.Single<OneTimeInitializeImpl>().As<OneTimeInitialize>();
}
