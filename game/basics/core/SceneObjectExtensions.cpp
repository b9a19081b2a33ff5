#include "game/basics/core/SceneObjectExtensions.h"

namespace SceneObjectExtensions {

SceneObject& RequireChild(const SceneObject* object, std::string_view childName) {
  SceneObject* child = detail::NotNull(object, "Transform is null.").Find(childName);
  if (!child) {
    RuntimeUtils::LogAndCrash(fmt::format("{} is not child in Transform \"{}\".", childName, object->Name()));
  }
  return *child;
}

SceneObject& RequireChild(const SceneObject* object, int childIndex) {
  SceneObject* child = detail::NotNull(object, "Transform is null.").Child(childIndex);
  if (!child) {
    RuntimeUtils::LogAndCrash(fmt::format("Child with index {} is not present in {}.", childIndex, object->Name()));
  }
  return *child;
}

void SetLayerToObjAndChildren(SceneObject& object, int layer) {
  object.SetLayer(layer);
  for (SceneObject& child : object.Children()) SetLayerToObjAndChildren(child, layer);
}

}  // namespace SceneObjectExtensions
