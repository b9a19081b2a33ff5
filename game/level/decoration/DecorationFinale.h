#pragma once
#include <functional>

#include "engine/compose/Container.h"

/// The end of the phase: a look at the whole place.
class DecorationFinale {
 public:
  virtual ~DecorationFinale() = default;
  /// Comes once all parts stand, and calls `finished` at its end. Not on a level that has been completed before: there
  /// the guide leads to the map at once.
  virtual void Await(std::function<void()> finished) = 0;
};
void BindDecorationFinale(Container& container);
