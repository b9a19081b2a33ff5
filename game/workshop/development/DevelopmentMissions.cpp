#include "game/basics/core/StartOptions.h"
#include "game/workshop/development/DevelopmentPanel.h"

namespace {

class DevelopmentMissions final : public Initializable {
 public:
  DevelopmentMissions(DevelopmentMissionsReferenceHolder& parts, PelloramDailyMissionsPlugin& missions,
                      ApplicationEvents& application)
      : parts_(parts), missions_(missions), application_(application) {}

  void Initialize() override {
    subscriptions_.On(parts_.removeButton->OnClick, [this] {
      missions_.RemoveData();
      application_.OnQuit.Raise();
    });
  }

 private:
  DevelopmentMissionsReferenceHolder& parts_;
  PelloramDailyMissionsPlugin& missions_;
  ApplicationEvents& application_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDevelopmentMissions(Container& container) {
  container.Single<DevelopmentMissions>();
}
