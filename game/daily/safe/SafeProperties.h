#pragma once
#include "game/basics/core/Properties.h"

/// What the safe keeps of the player.
class SafeProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Int, DiamondsInSafe, "DiamondsInSafeField", 0, {0, 50});
  PROPERTY(Bool, SafeOpened, "SafeOpenedField");
};
