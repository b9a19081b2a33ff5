#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// The boxes from which a place is built. They wait on the island until the vehicle comes with an empty trunk.
class DecorationBoxes {
 public:
  virtual ~DecorationBoxes() = default;
  Event<> OnCubesCollected;  // the boxes jump onto the vehicle
  virtual void CreateBoxes(int count) = 0;
  /// They are on the vehicle already.
  virtual void LoadBoxesOnCar(int count) = 0;
};
void BindDecorationBoxes(Container& container);
