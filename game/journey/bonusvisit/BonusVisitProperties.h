#pragma once
#include "game/basics/core/Properties.h"

/// What is kept of visits to bonus levels.
class BonusVisitProperties final : public Properties {
 public:
  using Properties::Properties;
  /// A button led into one, and the visit has neither brought its reward nor been left: the next one costs nothing.
  PROPERTY(Bool, IsBonusLevelOwed, "IsBonusLevelOwed");
};
