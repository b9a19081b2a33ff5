#include "game/basics/ui/SubContainer.h"

#include "game/basics/core/RoutineHosts.h"
#include "game/basics/ui/ScreensOrchestrator.h"

namespace {

/// Lets the screens of a part take turns with those of the scene. Bound before all others, so that one of them may ask
/// as soon as it starts, and the last to end.
class ScreensOfPart final : public Initializable, public Disposable {
 public:
  ScreensOfPart(All<Screen> screens, Maybe<ScreensOrchestrator> orchestrator)
      : screens_(screens), orchestrator_(orchestrator) {}
  void Initialize() override {
    if (orchestrator_) orchestrator_->AddScreen(screens_.Get());
  }
  void Dispose() override {
    if (orchestrator_) orchestrator_->RemoveScreens(screens_.Get());
  }

 private:
  All<Screen> screens_;
  Maybe<ScreensOrchestrator> orchestrator_;
};

}  // namespace

SubContainer SubContainer::Create(Content& content, const TemplateName& name, SceneObject& parent,
                                  const Installer& install) {
  SubContainer made;
  made.root_ = content.CreateWithServices(name, parent, [&](Container& container, SceneObject& root) {
    made.services_ = &container;
    container.Single<ScreensOfPart>();
    BindWaitingView(container);
    install(container, root);
  });
  return made;
}

void SubContainer::Destroy() {
  if (root_) root_->Destroy();
}
