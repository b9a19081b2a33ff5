#pragma once
#include "engine/compose/Container.h"

/// Looks after the collectables that lie about: a save knows where each one is, and those that have come to rest stay
/// there without costing anything until a blade gathers them.
class GroundColliderHandler {
 public:
  virtual ~GroundColliderHandler() = default;
};
void BindGroundColliderHandler(Container& container);
