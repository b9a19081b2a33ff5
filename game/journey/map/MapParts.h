#pragma once
#include "engine/compose/Container.h"
#include "game/journey/map/MapLevelView.h"

/// However long the map is, three parts of four places stand: the one before, the middle one, the one after. They lie
/// in a row along the diagonal.
constexpr float MapPartSize = 60;  // units, along x as along z
constexpr glm::vec3 MapSlotPosition(int slot) {
  return glm::vec3(1, 0, 1) * (static_cast<float>(slot - 1) * MapPartSize);
}

/// Makes them, with land at both ends of the map.
class MapPartFactory {
 public:
  virtual ~MapPartFactory() = default;
  /// Round the player's place.
  virtual std::vector<MapPartView*> CreateFirstParts() = 0;
  /// Null at the end of the map.
  virtual MapPartView* TryCreateAfterPart() = 0;
  virtual MapPartView* TryCreateBeforePart() = 0;
  /// More land beyond the three parts, for a vehicle that is followed there.
  virtual void CreateLastPart() = 0;
  virtual void CreateBeforePart() = 0;
};
void BindMapPartFactory(Container& container);

class MapPartController {
 public:
  virtual ~MapPartController() = default;
  Event<MapLevelView&> OnButtonClicked;
  /// The player's place. Its part may have been scrolled out of the map.
  virtual MapLevelView& CurrentMapLevelView() const = 0;
  virtual const std::vector<MapPartView*>& Parts() const = 0;
  virtual void Show() = 0;
  virtual bool IsLevelInParts(int position) const = 0;
  virtual void ButtonClicked(MapLevelView& place) = 0;
  virtual MapLevelView& GetLevelViewByLevelIndex(int position) const = 0;
  /// The first and the last place that stand.
  virtual MapLevelView& FirstMapLevelView() const = 0;
  virtual MapLevelView& LastMapLevelView() const = 0;
  /// How high the vehicle stands here, on the buttons of the places.
  virtual float HeightAt(glm::vec3 position) const = 0;
};
void BindMapPartController(Container& container);

/// The points that the vehicle passes: one for each place, from where it starts.
class MapPlayerPathController {
 public:
  virtual ~MapPlayerPathController() = default;
  virtual std::vector<glm::vec3> GetPath(MapLevelView& current, MapLevelView& destination) = 0;
  struct CutPath {
    MapLevelView* start;
    std::vector<glm::vec3> points;
  };
  /// From the edge of what stands, when the player's place is beyond it.
  virtual CutPath GetCutPath(MapLevelView& current, MapLevelView& destination) = 0;
};
void BindMapPlayerPathController(Container& container);

/// Celebrates a level that has just been passed, and travels on to the next place.
class MapScriptController {
 public:
  virtual ~MapScriptController() = default;
  virtual void LevelPassedScript() = 0;
};
void BindMapScriptController(Container& container);
