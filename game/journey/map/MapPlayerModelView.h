#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/base/Routine.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// The player's vehicle on the map: a copy of the one on the island, as it looks now.
class MapPlayerModelView {
 public:
  virtual ~MapPlayerModelView() = default;
  virtual SceneObject& CarModelTransform() const = 0;
  virtual void SetPosition(glm::vec3 position, glm::quat rotation, SceneObject& parent) = 0;
  /// Null: out of the way, when the part goes on which it stands.
  virtual void SetParent(SceneObject* parent) = 0;
  virtual void SetActive(bool active) = 0;
  /// Drives through places, the first of which is where it stands. `isEven`: it leaves to the left.
  virtual Routine MoveCarWait(std::vector<glm::vec3> path, bool isEven) = 0;
  /// With its body, each time it appears.
  Event<MapPlayerModelView&, SceneObject&> OnEnabled;
};
void BindMapPlayerModelView(Container& container);
