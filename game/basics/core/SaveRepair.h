#pragma once
#include <map>
#include <string>
#include <string_view>

/// The files of one save by their paths in it. One that couldn't be read from the disk is missing.
using SaveFiles = std::map<std::string, std::string, std::less<>>;

inline constexpr std::string_view StoreFile = "store.json";          // the key-value store, which each save has
inline constexpr std::string_view LevelFolder = "cubes-positions/";  // the level in progress

/// Brings a save in order, with the help of the one before it (which may be empty):
///  - A value that isn't what it was (a text where a number stood, half a record) is taken from there, nothing else.
///  - One that is missing isn't damage: what is used up goes.
///  - A level comes back whole, and only from a save of the same level; else it is left out.
///  - What still can't be read is left out.
/// Gives the damaged files as they were.
SaveFiles RepairSave(SaveFiles& save, const SaveFiles& before);
