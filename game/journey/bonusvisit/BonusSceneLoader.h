#pragma once
#include "engine/compose/Container.h"

/// For the buttons that lead into a bonus level: the black hole and the sand take turns.
class BonusSceneLoader {
 public:
  virtual ~BonusSceneLoader() = default;
  /// False while there is no bonus level.
  virtual bool CanLoad() const = 0;
  /// Shows no splash; the caller does.
  virtual void LoadNextBonusScene() = 0;
};
void BindBonusSceneLoader(Container& container);
