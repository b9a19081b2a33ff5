#pragma once
#include <filesystem>

#include "engine/view/Renderer.h"

void SavePicture(const ImageData& image, const std::filesystem::path& file);

/// Whether the picture looks like the kept one, of which one pixel stands for 4 x 4: the share of pixels whose colour
/// is plainly another. Where nothing is kept yet, the picture is, and nothing differs.
float DifferenceToKept(const ImageData& image, const std::filesystem::path& kept);
