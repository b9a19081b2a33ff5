#pragma once
#include <functional>

#include "engine/base/Routine.h"
#include "engine/scene/Scene.h"

namespace VFXUtils {

/// From one scale to another, along a straight line.
Routine ScaleSceneObject(Clock& clock, Ref<SceneObject> object, glm::vec3 target, glm::vec3 start, float duration);

/// Down to a tenth, the action, up past its size, and back to it: 0.3 s in all.
Routine ScaleDownScaleUp(Clock& clock, Ref<SceneObject> object, std::function<void()> action);
/// The same, but its size is given: for what may begin again before it has ended.
Routine ScaleDownScaleUp(Clock& clock, Ref<SceneObject> object, glm::vec3 whole, std::function<void()> action);

}  // namespace VFXUtils
