#pragma once
#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>

#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"

/// The components that content files may name. Every part of the engine and the game adds its own by a call, since a
/// static library drops what nobody calls.
class ComponentTypes {
 public:
  struct Type {
    std::string name;
    Component& (*add)(SceneObject& object);
    void (*fields)(Component& component, FieldVisitor& visitor);
    void (*rules)(Component& component, RuleVisitor& visitor);
  };

  ComponentTypes() = default;
  ComponentTypes(const ComponentTypes&) = delete;

  /// Under the class name, with its named namespaces: "Garage::Screen" is written Garage.Screen in files.
  template <class T>
  void Add() {
    std::string name(FullTypeName<T>());
    for (std::size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
    Type type{name, [](SceneObject& object) -> Component& { return object.Add<T>(); }, nullptr, nullptr};
    if constexpr (detail::Record<T>) {
      type.fields = [](Component& component, FieldVisitor& visitor) { static_cast<T&>(component).EachField(visitor); };
    }
    if constexpr (requires(const T& it, RuleVisitor& rules) { it.EachRule(rules); }) {
      type.rules = [](Component& component, RuleVisitor& rules) { static_cast<T&>(component).EachRule(rules); };
    }
    types_.insert_or_assign(KeyOf<T>(), type);
    names_.insert_or_assign(name, KeyOf<T>());
  }

  const Type* Find(TypeKey key) const {
    const auto found = types_.find(key);
    return found == types_.end() ? nullptr : &found->second;
  }
  const Type* Find(const std::string& name) const {
    const auto found = names_.find(name);
    return found == names_.end() ? nullptr : Find(found->second);
  }

 private:
  std::unordered_map<TypeKey, Type> types_;
  std::unordered_map<std::string, TypeKey> names_;
};
