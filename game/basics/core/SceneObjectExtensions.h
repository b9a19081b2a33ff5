#pragma once
#include <fmt/format.h>

#include "engine/base/RuntimeUtils.h"
#include "engine/scene/SceneObject.h"

/// Lookups for what has to be there: a missing one is a fault of the content and ends the program with its name.
namespace SceneObjectExtensions {

namespace detail {
inline const SceneObject& NotNull(const SceneObject* object, std::string_view message = "SceneObject is null.") {
  if (!object) RuntimeUtils::LogAndCrash(message);
  return *object;
}
template <class T>
T& Present(T* found, const SceneObject& object, std::string_view where) {
  if (!found) {
    RuntimeUtils::LogAndCrash(
        fmt::format("{} is not present in {}SceneObject \"{}\".", FullTypeName<T>(), where, object.Name()));
  }
  return *found;
}
template <class T>
std::vector<T*> Some(std::vector<T*> found, const SceneObject& object, std::string_view where) {
  if (found.empty()) {
    RuntimeUtils::LogAndCrash(
        fmt::format("There is no one {} in {}this SceneObject \"{}\".", FullTypeName<T>(), where, object.Name()));
  }
  return found;
}
}  // namespace detail

template <class T>
T& RequireComponent(const SceneObject* object) {
  return detail::Present<T>(detail::NotNull(object).Get<T>(), *object, "");
}
template <class T>
T& RequireComponentInChildren(const SceneObject* object, bool includeInactive) {
  return detail::Present<T>(detail::NotNull(object).GetInChildren<T>(includeInactive), *object, "children ");
}
template <class T>
T& RequireComponentInParent(const SceneObject* object) {
  return detail::Present<T>(detail::NotNull(object).GetInParents<T>(), *object, "parent ");
}
/// At least one.
template <class T>
std::vector<T*> RequireComponents(const SceneObject* object) {
  return detail::Some(detail::NotNull(object).GetAll<T>(), *object, "");
}
/// At least one.
template <class T>
std::vector<T*> RequireComponentsInChildren(const SceneObject* object, bool includeInactive) {
  return detail::Some(detail::NotNull(object).GetAllInChildren<T>(includeInactive), *object, "children SceneObjects ");
}

/// A child, or a descendant by its path.
SceneObject& RequireChild(const SceneObject* object, std::string_view childName);
SceneObject& RequireChild(const SceneObject* object, int childIndex);
template <class T, class Child>
T& RequireChildAndComponent(const SceneObject* object, Child child) {
  return RequireComponent<T>(&RequireChild(object, child));
}

/// In child order; children without a T are left out.
template <class T>
std::vector<T*> GetComponentsInDirectChildren(const SceneObject& object) {
  std::vector<T*> found;
  for (SceneObject& child : object.Children()) {
    if (T* component = child.Get<T>()) found.push_back(component);
  }
  return found;
}

void SetLayerToObjAndChildren(SceneObject& object, int layer);

}  // namespace SceneObjectExtensions
