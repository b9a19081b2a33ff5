#pragma once
#include "engine/compose/Container.h"

/// Whether the program runs for the first time since it was installed.
class FirstSessionController {
 public:
  virtual ~FirstSessionController() = default;
  virtual bool IsFirstSession() const = 0;
};
void BindFirstSessionController(Container& container);
