#include "game/basics/core/SubContainer.h"

#include "game/basics/core/RoutineHosts.h"

SubContainer SubContainer::Create(Content& content, const TemplateName& name, SceneObject& parent,
                                  const Installer& install) {
  SubContainer made;
  made.root_ = content.CreateWithServices(name, parent, [&](Container& container, SceneObject& root) {
    made.services_ = &container;
    BindWaitingView(container);
    install(container, root);
  });
  return made;
}

void SubContainer::Destroy() {
  if (root_) root_->Destroy();
}
