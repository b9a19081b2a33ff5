#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/scene/Component.h"
#include "engine/ui/Graphics.h"

/// "Level completed", over the level for a moment.
class LevelCompletedTitle final : public Component {
 public:
  Ref<Label> text;
  FIELDS(text)
};

/// Ends a level when its decoration stands: pays for it and says so. The rewards screen will take its place.
class LevelEnd {
 public:
  virtual ~LevelEnd() = default;
};
void BindLevelEnd(Container& container);
