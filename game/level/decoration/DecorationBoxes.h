#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// The boxes from which a place is built: they wait on the island, ride on the vehicle as a swaying pile, and leave it
/// from the top.
class DecorationBoxes {
 public:
  virtual ~DecorationBoxes() = default;
  Event<> OnCubesCollected;  // the boxes jump onto the vehicle
  virtual void CreateBoxes(int count) = 0;
  /// Up to so many, the highest first.
  virtual std::vector<SceneObject*> GetBoxes(int count) = 0;
  /// At once, without a way there.
  virtual void LoadBoxesOnCar(int count) = 0;
};
void BindDecorationBoxes(Container& container);
