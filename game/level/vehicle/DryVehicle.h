#pragma once
#include "engine/physics/Body.h"
#include "game/level/field/LevelMapGenerator.h"

/// The way that a vehicle without fuel can go when it wants to move at this velocity: it stands before what it can't
/// cut, and slides along it. It can always turn, and where it has cut its way in it gets out again.
glm::vec3 WayOfDryVehicle(const LevelMapGenerator& level, const Body& vehicle, glm::vec3 velocity);
