#pragma once
#include "game/basics/core/Properties.h"

/// The safe saves up the gems that are found on levels.
struct SafeDiamondsConfig {
  static constexpr int FirstMark = 30;  // gems from which on it can be bought
  static constexpr int FinalMark = 50;  // it is full
};

/// What the safe keeps of the player.
class SafeProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Int, DiamondsInSafe, "DiamondsInSafeField", 0, {0, SafeDiamondsConfig::FinalMark});
  PROPERTY(Bool, SafeOpened, "SafeOpenedField");
};
