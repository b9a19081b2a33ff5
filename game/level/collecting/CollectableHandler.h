#pragma once
#include <cstdint>
#include <vector>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "game/level/selling/SellHandler.h"

inline constexpr float TrunkCubeLength = 0.54f;  // units from one cube of the trunk to the next

/// Gathers collectables into the trunk, stacks them there, and unloads them while the vehicle stands in the sell zone.
class CollectableHandler {
 public:
  virtual ~CollectableHandler() = default;

  Event<int> OnChangeAmountCollectedCube;  // cubes in the trunk
  Event<std::uint64_t> OnCubeCollectedWithId;
  Event<int> OnCubeCollected;
  Event<> OnFullLoaded;
  Event<> OnUnload;
  Event<> OnUnloadEnded;
  Event<SceneObject&, CollectableState> OnCollectableStateChanged;

  virtual bool IsFullLoaded() const = 0;
  /// Lifts the limit of the trunk.
  bool isInfinityCapacityBoosterPurchased = false;
  virtual int CurrentCollectedCube() const = 0;
  virtual void SetMagnetBooster(bool on) = 0;
  /// The drone takes the whole load; the trunk is empty afterwards.
  virtual std::vector<SceneObject*> SendAllCubeToDrone() = 0;
  /// Puts a cube into the trunk at once, whatever the limit, without counting it as gathered now.
  virtual void OnForceCubeToBeCollected(SceneObject& cube) = 0;
  /// Strips a collectable that is sent straight to the shredder.
  virtual void PrepareCubeToSell(Collider& cube) = 0;
};
void BindCollectableHandler(Container& container);
