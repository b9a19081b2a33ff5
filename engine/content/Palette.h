#pragma once
#include <filesystem>
#include <string>
#include <unordered_map>

#include "engine/content/Fields.h"

/// The colours of palette.json by name; those of a cube's look as "watermelon.far". Throws ContentError.
std::unordered_map<std::string, Colour> ReadPalette(const std::filesystem::path& folder);
