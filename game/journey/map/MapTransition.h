#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"

/// What is off while the map is open.
class MapTransitionSettings final : public Component {
 public:
  std::vector<Ref<SceneObject>> toolsObjects;
  FIELDS(toolsObjects)
};

/// The way from the island to the map and back, behind a closed curtain. Driving to the map building opens it too.
class MapTransitionController {
 public:
  virtual ~MapTransitionController() = default;
  Event<> OnMapShownEvent;
  Event<> OnMapHiddenEvent;
  virtual void ShowMap() = 0;
};
void BindMapTransitionController(Container& container);
