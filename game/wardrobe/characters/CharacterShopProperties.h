#pragma once
#include "game/basics/core/Properties.h"

/// What the character shop keeps of the player.
class CharacterShopProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Int, CharacterShopNotificationShown, "CharacterShopNotificationShown");  // by any number but 0
};
