#include "platform/RemoteValues.h"

#include "engine/content/Content.h"
#include "platform/LocalWorld.h"

namespace {

struct RemoteValue {
  std::string key, value;
  FIELDS(key, value)
};

class LocalRemoteValues final : public RemoteValues {
 public:
  LocalRemoteValues(Content& content, LocalWorld& world)
      : rows_(content.Table<RemoteValue>("remoteValues")), world_(world) {}

  void SetDefaults(const Values& defaults) override { values_.insert(defaults.begin(), defaults.end()); }
  Answer<bool> FetchAndActivate() override {
    for (const RemoteValue& row : rows_) values_[row.key] = row.value;
    return Answer<bool>::Of(true);
  }
  std::string Text(std::string_view key) const override {
    if (const auto changed = world_.remoteValues.find(key); changed != world_.remoteValues.end())
      return changed->second;
    const auto found = values_.find(key);
    return found == values_.end() ? "" : found->second;
  }
  const Values& All() const override { return values_; }

 private:
  const std::vector<RemoteValue> rows_;
  LocalWorld& world_;
  Values values_;
};

}  // namespace

void BindRemoteValues(Container& container) {
  container.Single<LocalRemoteValues>().As<RemoteValues>();
}
