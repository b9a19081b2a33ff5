#include "game/basics/ui/CountersParenting.h"

#include "engine/base/RuntimeUtils.h"
#include "game/basics/core/BuildKind.h"
#include "game/basics/core/StackRemovable.h"
#include "game/basics/ui/Counters.h"
#include "platform/CrashReporter.h"

namespace {

/// Who has one of the counters, and who had it before.
struct Lending {
  SceneObject& counter;
  std::string_view name;
  StackRemovable<SceneObject*> parents;
};

class CountersParentingControllerImpl final : public CountersParentingController {
 public:
  CountersParentingControllerImpl(CountersReferenceHolder& counters, CloudBuildManifest& manifest,
                                  CrashReporter& reporter)
      : home_(counters.Object()),
        manifest_(manifest),
        reporter_(reporter),
        diamonds_{counters.gems->Object(), "diamonds counter", {}},
        coins_{counters.coins->Object(), "coins counter", {}},
        tickets_{counters.tickets->Object(), "tickets counter", {}} {}

  void SetDefaultParentDiamondCounter(SceneObject& parent) override { GiveBack(diamonds_, parent); }
  void SetDefaultParentCoinCounter(SceneObject& parent) override { GiveBack(coins_, parent); }
  void SetDefaultParentTicketCounter(SceneObject& parent) override { GiveBack(tickets_, parent); }
  void SetParentTicketCounter(SceneObject& parent) override { Lend(tickets_, parent); }
  void SetParentDiamondCounter(SceneObject& parent) override { Lend(diamonds_, parent); }
  void SetParentCoinCounter(SceneObject& parent) override { Lend(coins_, parent); }

 private:
  void Lend(Lending& lending, SceneObject& parent) {
    SceneObject* now = lending.counter.Parent();
    if (now == &parent || lending.parents.Contains(&parent)) {
      const std::string message = fmt::format("Tried to push {} to {}", lending.name, parent.Name());
      if (!manifest_.IsDistributionBuild()) RuntimeUtils::LogAndCrash(message);
      reporter_.Report(message);
    }
    if (now != &home_) lending.parents.Push(now);
    lending.counter.SetParent(&parent, SceneObject::Keep::LocalPose);
  }
  void GiveBack(Lending& lending, SceneObject& parent) {
    if (lending.counter.Parent() != &parent) return lending.parents.Remove(&parent);
    lending.counter.SetParent(lending.parents.Pop().value_or(&home_), SceneObject::Keep::LocalPose);
  }

  SceneObject& home_;
  CloudBuildManifest& manifest_;
  CrashReporter& reporter_;
  Lending diamonds_, coins_, tickets_;
};

}  // namespace

void BindCountersParentingController(Container& container) {
  container.Single<CountersParentingControllerImpl>().As<CountersParentingController>();
}
