#pragma once
#include <optional>
#include <span>
#include <string_view>

#include "game/basics/materials/CubesType.h"

/// What ties the looks of cubes to the kinds of collectables that they yield.
namespace CubesCuttingUtils {

/// The 55 kinds of collectable cubes with a look of their own.
std::span<const InLevelObjectType> CollectableObjectTypes();
/// The order in which levels go through the looks, each once.
std::span<const CubesType> DefaultCubesOrder();

InLevelObjectType ToInLevelObjectType(CubesType type);
/// The look of that exact name, letter case included.
std::optional<CubesType> TryGetCubeTypeFromId(std::string_view id);

}  // namespace CubesCuttingUtils
