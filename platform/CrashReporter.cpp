#include "platform/CrashReporter.h"

#include "engine/base/Log.h"

namespace {

class LocalCrashReporter final : public CrashReporter {
 public:
  void Report(std::string_view error) override { LogError("Caught: {}", error); }
  void SetUserId(std::string_view) override {}
};

}  // namespace

void BindCrashReporter(Container& container) {
  container.Single<LocalCrashReporter>().As<CrashReporter>();
}
