#include "game/camera/TutorialCameraFocus.h"

namespace {

class TutorialCameraFocusImpl final : public TutorialCameraFocus {
 public:
  void FocusOnFuel() override {}
  void HideTutorial(DestinationPriority) override {}
};

}  // namespace

void BindTutorialCameraFocus(Container& container) {
  container.Single<TutorialCameraFocusImpl>().As<TutorialCameraFocus>();
}
