#include "game/decoration/DecorationStarter.h"

namespace {

/// No level has anything to build yet.
class DecorationStarterImpl final : public DecorationStarter {
 public:
  bool DecorationStarted() const override { return false; }
  void ShowDecoration() override { OnFinishedDecoration.Raise(); }
};

}  // namespace

void BindDecorationStarter(Container& container) {
  container.Single<DecorationStarterImpl>().As<DecorationStarter>();
}
