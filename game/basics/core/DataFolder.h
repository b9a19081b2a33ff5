#pragma once
#include <filesystem>

/// Where the program keeps the player's data. Chosen by the program when it starts.
struct DataFolder {
  std::filesystem::path path;
};
