#pragma once
#include <cstdint>
#include <filesystem>
#include <glm/vec2.hpp>
#include <optional>
#include <span>
#include <string>

#include "game/basics/core/BonusLevelType.h"
#include "game/basics/core/LevelSequenceType.h"

/// What the program was started with. Without any option it is the game as a player gets it; with one it is a
/// development build.
struct Options {
  std::optional<int> level;                // starts on this level, counted from 1, with a fresh save
  std::optional<LevelSequenceType> kinds;  // of levels; not given: as players get them
  std::optional<BonusLevelType> world;     // to begin in
  std::string screen;                      // of the kit, alone
  std::optional<int> ghosts;               // see-through drivers that seem to play along
  std::filesystem::path data;              // keeps the save here
  bool headless = false;                   // no devices, as fast as it can
  glm::ivec2 size{0};                      // of the window and of pictures, pixels; zero: not given
  std::filesystem::path shot;              // draws to this picture and ends
  std::string templateName;                // with `shot`: this template alone
  bool texts = false;                      // with `shot`: a sheet of the longest labels
  bool bodies = false;                     // with `shot`: a sheet of all that the vehicle can wear
  bool characters = false;                 // with `shot`: a sheet of all that the figure can wear
  std::filesystem::path script;            // plays the steps of this file
  std::uint64_t seed = 0;                  // 0: not given
  std::string language;                    // of the device, by its English name or code; empty: the system's
  bool diagnostics = false;                // stops at the diagnostics of the first scene
  bool help = false;

  bool IsDevelopment() const { return given > 0; }
  int given = 0;
};

/// The level behind a ready screen, unless another one is given: nobody needs a guide there.
inline constexpr int ScreensLevel = 4;

/// Throws std::runtime_error with a line for the person who typed it.
Options ReadOptions(std::span<char* const> arguments);

/// The list of options, as --help shows it.
std::string OptionsHelp();
