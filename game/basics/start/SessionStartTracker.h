#pragma once
#include "engine/compose/Container.h"
#include "engine/compose/TypeInfo.h"

/// What happens once in a run of the program: each class that asks sees true until it says that it has acted.
class SessionStartTracker {
 public:
  virtual ~SessionStartTracker() = default;
  template <class Requester>
  bool IsSessionStarted() {
    return IsStarted(KeyOf<Requester>());
  }
  template <class Requester>
  void SessionStartUtilized() {
    Utilize(KeyOf<Requester>());
  }

 protected:
  virtual bool IsStarted(TypeKey requester) = 0;
  virtual void Utilize(TypeKey requester) = 0;
};
void BindSessionStartTracker(Container& container);
