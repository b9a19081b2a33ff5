#pragma once
#include "engine/content/Fields.h"
#include "game/fields/treasure/TreasureTrigger.h"

class CoinInteractableReferenceHolderComponent final : public Component {
 public:
  Ref<TreasureTrigger> touch;
  Ref<SceneObject> visible;
  FIELDS(touch, visible)
  int value = 0;  // coins that it pays
};

/// The coins of bags and chests: they lie about until the vehicle touches them, and pay.
class TreasureCoins {
 public:
  virtual ~TreasureCoins() = default;
  /// Ready to be placed.
  virtual SceneObject& Create(int value) = 0;
  /// In something that opens: saved from now on, though nobody sees it before it is thrown.
  virtual SceneObject& Hide(glm::vec3 place, int value) = 0;
  /// Up and to any side. `speed`: units a second, at most.
  virtual void Throw(SceneObject& coin, glm::vec3 speed) = 0;
};
void BindTreasureCoins(Container& container);
