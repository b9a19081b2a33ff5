#include "platform/RemoteValues.h"

namespace {

class LocalRemoteValues final : public RemoteValues {
 public:
  void SetDefaults(const Values& defaults) override { values_ = defaults; }
  Answer<bool> FetchAndActivate() override { return Answer<bool>::Of(false); }
  std::string Text(std::string_view key) const override {
    const auto found = values_.find(key);
    return found == values_.end() ? "" : found->second;
  }
  const Values& All() const override { return values_; }

 private:
  Values values_;
};

}  // namespace

void BindRemoteValues(Container& container) {
  container.Single<LocalRemoteValues>().As<RemoteValues>();
}
