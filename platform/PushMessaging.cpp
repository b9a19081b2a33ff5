#include "platform/PushMessaging.h"

#include "engine/base/Log.h"

namespace {

class LocalPushMessaging final : public PushMessaging {
 public:
  Answer<bool> AskPermission() override { return Answer<bool>::Of(false); }
  void Start() override { LogInfo("Push messages: started"); }
};

}  // namespace

void BindPushMessaging(Container& container) {
  container.Single<LocalPushMessaging>().As<PushMessaging>();
}
