#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Graphics.h"
#include "game/island/IslandTriggers.h"

/// The spot before the map building: the way to the next level.
class MapCollider final : public SpotCollider {};

/// "Level completed", over the level for a moment.
class LevelCompletedTitle final : public Component {
 public:
  Ref<Label> text;
  FIELDS(text)
};

/// Ends a level: pays for it, says so, and travels on when the vehicle drives to the map. The rewards screen and the
/// map itself will take its place.
class LevelEnd {
 public:
  virtual ~LevelEnd() = default;
};
void BindLevelEnd(Container& container);
