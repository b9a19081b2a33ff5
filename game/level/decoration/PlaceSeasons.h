#pragma once
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// A place that is built again comes in the colours of another season: settings/seasons.xml.
class PlaceSeasons {
 public:
  virtual ~PlaceSeasons() = default;
  /// Changes all models and grounds below `root` to how they look on this level. Its place keeps its own colours the
  /// first time.
  virtual void Dress(SceneObject& root, int levelIndex) const = 0;
};
void BindPlaceSeasons(Container& container);
