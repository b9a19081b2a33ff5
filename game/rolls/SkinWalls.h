#pragma once
#include "engine/scene/SceneObject.h"
#include "game/rolls/SlicingTerrainController.h"

/// Makes skins solid, for a vehicle that can't cut them: boxes that lie within what is left, so that a lane keeps its
/// full width. None stands where the vehicle does. They are colliders on `object`, which stands at the origin.
void AddSkinWalls(SceneObject& object, const SlicingTerrainController& skins, glm::vec2 vehicle);
