#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Fetches the models of the character shop once the player is about to get there, and tries again until they are here.
/// Until then the figure wears what every new player does, and the shop stays closed.
class CharacterShopBundlesCacheManager {
 public:
  virtual ~CharacterShopBundlesCacheManager() = default;
  virtual bool BundleCached() const = 0;
  Event<> OnBundleCached;
};
void BindCharacterShopBundlesCacheManager(Container& container);
