#pragma once
#include <filesystem>
#include <optional>

#include "engine/device/Window.h"

/// The window opens where the player left it. Nothing when there is no place yet, or none that can be read.
std::optional<WindowPlace> ReadKeptPlace(const std::filesystem::path& data);
/// Without room on the disk it opens as the first time.
void KeepPlace(const std::filesystem::path& data, const WindowPlace& place);
