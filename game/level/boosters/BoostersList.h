#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/level/boosters/Booster.h"

/// Where the running boosters stand on the display: as rows while they are few, else as small tiles. Both hold the
/// fixed slots "ArchTimer" and "PipeTimer" of lent parts, behind the boosters.
class BoostersListReferenceHolder final : public Component {
 public:
  TemplateName rowTemplate, tileTemplate;  // with the children "Icon" and "TimerText"
  Ref<SceneObject> rows, tiles;
  int mostRows = 4;
  FIELDS(rowTemplate, tileTemplate, rows, tiles, mostRows)
};

/// The running boosters with their time, the newest first.
class BoostersListController {
 public:
  virtual ~BoostersListController() = default;
  Event<Booster&> OnBoosterEnded;  // its time is up; it stays until it is removed
  /// Whether time passes.
  virtual void SetIsTick(bool value) = 0;
  /// Whether the list stands on the display.
  virtual void SetIsSeen(bool value) = 0;
  virtual void AddTimeBooster(Booster& booster) = 0;
  /// An arch or a pipe that is worn for a while. The list lets its time pass; whoever lent it ends it.
  virtual void AddCarPart(Booster& booster) = 0;
  virtual void RemoveTimeBooster(Booster& booster) = 0;
};
void BindBoostersListController(Container& container);
