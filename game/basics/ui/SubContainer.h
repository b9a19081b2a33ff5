#pragma once
#include <functional>

#include "engine/content/Content.h"

/// A part of the scene with services of its own, made from a template when it is needed: a map, a slot machine. They
/// see the services of the scene, and nobody outside sees them but through this.
///
///   machine_ = SubContainer::Create(content_, settings_.machine, canvas, [](Container& container, SceneObject& root) {
///     BindFromObject<SlotMachineReferences>(container, root);
///     BindSlotMachineController(container);
///   });
///   machine_.Get<SlotMachineController>().Spin();
///
/// All have started when Create returns. They tick while the root is on, and end with it: a part whose root is a popup
/// that hides does nothing meanwhile. Its screens take turns with those of the scene.
class SubContainer {
 public:
  using Installer = std::function<void(Container& container, SceneObject& root)>;

  /// `install` binds in the order in which the services start and tick. A WaitingView that ends with them is there.
  static SubContainer Create(Content& content, const TemplateName& name, SceneObject& parent, const Installer& install);

  /// False before it is made and after its root is gone.
  explicit operator bool() const { return static_cast<bool>(root_); }
  SceneObject& Root() const { return *root_; }
  template <class T>
  T& Get() const {
    return services_->Get<T>();
  }
  void Destroy();

 private:
  Ref<SceneObject> root_;
  Container* services_ = nullptr;
};
