#pragma once
#include <span>
#include <string_view>

class Container;
class SceneObject;

namespace Kit {

/// One that can be opened by its name.
struct Exhibit {
  std::string_view name;
  const char* look;                                            // its template
  void (*install)(Container& container, SceneObject& screen);  // binds its parts and one KitScreen
  bool waitsForLevels = false;                                 // whoever looks at it has none to play
};
/// Install.cpp lists them.
std::span<const Exhibit> Exhibits();

}  // namespace Kit
