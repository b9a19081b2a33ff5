#pragma once
#include "engine/compose/Container.h"

/// The map has been opened: a level that was passed meanwhile is recorded and celebrated, and the next one opens.
class MapController {
 public:
  virtual ~MapController() = default;
  virtual void Show() = 0;
};
void BindMapController(Container& container);
void BindMapTravelController(Container& container);
