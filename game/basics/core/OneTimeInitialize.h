#pragma once
#include <string>

#include "engine/compose/Container.h"
#include "engine/compose/TypeInfo.h"

/// Marks for steps that happen once in the life of an installation. T is the class that asks; its name goes into the
/// saved game, so two classes of one name share a mark.
class OneTimeInitialize {
 public:
  virtual ~OneTimeInitialize() = default;

  template <class T>
  bool CheckInitialized(std::string_view suffix = {}) const {
    return IsMarked(std::string(TypeName<T>()).append(suffix));
  }
  template <class T>
  void SetInitialized(std::string_view suffix = {}, bool value = true) {
    Mark(std::string(TypeName<T>()).append(suffix), value);
  }

 protected:
  virtual bool IsMarked(const std::string& name) const = 0;
  virtual void Mark(const std::string& name, bool value) = 0;
};
void BindOneTimeInitialize(Container& container);
