#pragma once
#include "engine/compose/Container.h"

/// Shards are wide and flat: the trunk carries them at half their width, like a pile of tiles.
class ScrapingCollectablePosFixer {
 public:
  virtual ~ScrapingCollectablePosFixer() = default;
  /// How much higher than a cube a collectable lies in the trunk's column (x, z). 0 where there are no shards.
  virtual float Fixer(int x, int z) const = 0;
};
void BindScrapingCollectablePosFixer(Container& container);
