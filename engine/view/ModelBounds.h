#pragma once
#include <optional>

#include "engine/scene/SceneObject.h"
#include "engine/view/Mesh.h"

/// Round all models that are shown at or below an object, in the space of `space`; null: in the world. Nothing when
/// there is none yet.
std::optional<Bounds> FindModelBounds(const SceneObject& root, const SceneObject* space = nullptr);
