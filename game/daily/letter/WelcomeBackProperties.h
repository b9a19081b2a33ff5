#pragma once
#include "game/basics/core/Properties.h"

/// What the letter keeps of the player.
class WelcomeBackProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Moment, LastEntryTimeForWelcomeBackBonus, "LastEntryTimeForWelcomeBackBonus");
};
