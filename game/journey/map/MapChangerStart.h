#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

class MapLevelView;

/// The open map's buttons.
class MapSceneController {
 public:
  virtual ~MapSceneController() = default;
  Event<> OnTravelToLevelEvent;  // "on to the next level" was pressed
  Event<> OnHidden;              // the map is closed: it can be taken away
};
void BindMapSceneController(Container& container);

/// Drives the vehicle over the open map to another place. Then that level begins.
class MapTravelController {
 public:
  virtual ~MapTravelController() = default;
  Event<> OnTravelToLevelEvent;  // it has set off
  virtual void TravelToLevel(MapLevelView& target) = 0;
};

/// Makes the map, which stands only while it is open.
class MapChangerStart {
 public:
  virtual ~MapChangerStart() = default;
  /// Of the map that was shown last.
  virtual MapSceneController& GetMapSceneController() = 0;
  virtual MapTravelController& GetMapTravelController() = 0;
  virtual void Show() = 0;
  virtual void Hide() = 0;
};
void BindMapChangerStart(Container& container);
