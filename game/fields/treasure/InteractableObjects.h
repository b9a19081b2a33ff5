#pragma once
#include "engine/content/Fields.h"
#include "engine/view/Particles.h"
#include "game/fields/treasure/TreasureTrigger.h"

/// Bags and chests stand on the player's first level. Each opens when the vehicle has driven through all the boxes
/// round it, and bursts into coins, which pay when they are touched.
enum class InteractableObjectType {  // the numbers stand in saved games
  Coin = 0,
  CoinBag = 1,
  Chest = 2,
};

class MoneyBagReferenceHolderComponent final : public Component {
 public:
  std::vector<Ref<TreasureTrigger>> boxes;
  Ref<SceneObject> visible;
  Ref<Particles> idle;  // glitter, until it opens
  FIELDS(boxes, visible, idle)
};

class ChestInteractableReferenceHolderComponent final : public Component {
 public:
  std::vector<Ref<TreasureTrigger>> boxes;
  Ref<SceneObject> visible;
  Ref<SceneObject> model;  // in the visible part ...
  Ref<SceneObject> lid;    // ... and in that one
  Ref<Particles> idle;
  FIELDS(boxes, visible, model, lid, idle)
};

/// Makes them, ready to be placed. They do the rest themselves.
class InteractableObjectFactory {
 public:
  virtual ~InteractableObjectFactory() = default;
  /// `value`: coins that a coin pays; bags and chests have none of their own.
  virtual SceneObject& Create(InteractableObjectType type, int value) = 0;
};
void BindInteractableObjectFactory(Container& container);
