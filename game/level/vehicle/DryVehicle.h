#pragma once
#include "engine/physics/Body.h"
#include "game/level/field/LevelMapGenerator.h"

/// Whether something stands there that only blades get through. Between the level's parts and its frame there is no
/// room for the vehicle: that rim is as open as what lies beside it. Only on the island's side all of it is open.
bool IsInTheWay(const LevelMapGenerator& level, glm::vec3 place);

/// The way that a vehicle without fuel can go when it wants to move at this velocity: it stands before what it can't
/// cut, and slides along it. It can always turn, and where it has cut its way in it gets out again.
glm::vec3 WayOfDryVehicle(const LevelMapGenerator& level, const Body& vehicle, glm::vec3 velocity);
