#pragma once
#include "engine/base/Random.h"
#include "engine/base/Tween.h"
#include "engine/scene/SceneObject.h"

/// From the scale that the object has when the tween begins.
Tween ScaleTo(SceneObject& object, glm::vec3 goal, float seconds);

/// Switches the object on and lets it swell from this scale to a little past 1 and back.
void PopIn(Tweens& tweens, SceneObject& object, float seconds, float from = 0);

/// Swells by `amount`, swings back past its size and settles at 1.
Tween PunchScale(SceneObject& object, glm::vec3 amount, float seconds, int vibrato, float elasticity);

/// Calls `apply` with offsets in all directions, at first up to `strength` long, then ever shorter, at the end 0.
/// `vibrato`: jerks a second.
Tween Shake(Random& random, float seconds, float strength, int vibrato, std::function<void(glm::vec3)> apply);
