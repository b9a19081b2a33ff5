#pragma once
#include "engine/compose/Container.h"

/// The first cube that is too strong for the engine leads to the engine's upgrade, free of charge for the poor.
class TutorialUpgradeEngine {
 public:
  virtual ~TutorialUpgradeEngine() = default;
  virtual bool IsPassed() const = 0;
  virtual bool IsActive() const = 0;  // from that cube on, until it ends
};
void BindTutorialUpgradeEngine(Container& container);
