#pragma once
#include "engine/base/Tween.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"

/// How a coin jumps onto the pile: settings/coins.xml.
struct RewardCoinDynamicSetting {
  float duration = 0.3f;    // seconds
  float appearJumpMin = 1;  // units
  float appearJumpMax = 10;
  glm::vec3 size{1};  // of the model
  FIELDS(duration, appearJumpMin, appearJumpMax, size)
  RULES(duration > 0, appearJumpMax >= appearJumpMin)
};

/// It leaps up, turns, and vanishes there.
Tween CoinLeap(SceneObject& coin);

/// The coins that are seen. They are made once and used again.
class RewardCoinFactory {
 public:
  virtual ~RewardCoinFactory() = default;
  virtual SceneObject& Create() = 0;
  /// It spins over to its place. One that vanishes goes back into the pool when it lands.
  virtual void MoveToPosition(SceneObject& coin, glm::vec3 from, glm::vec3 to, bool vanishes) = 0;
  /// It flies over and vanishes there.
  virtual void MoveToTrunk(SceneObject& coin) = 0;
  /// For coins that nobody carries away.
  virtual void PlayDefaultCollectAnimation(SceneObject& coin) = 0;
};
void BindRewardCoinFactory(Container& container);
