#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"
#include "game/level/boosters/Booster.h"

/// Where the rows of running boosters stand on the display.
class BoostersListReferenceHolder final : public Component {
 public:
  TemplateName timeBoosterTemplate;  // with the children "Icon" and "TimerText"
  Ref<SceneObject> contentTransform;
  FIELDS(timeBoosterTemplate, contentTransform)
};

/// The running boosters with their time, the newest first.
class BoostersListController {
 public:
  virtual ~BoostersListController() = default;
  Event<Booster&> OnBoosterEnded;  // its time is up; the row stays until the booster is removed
  /// Whether time passes.
  virtual void SetIsTick(bool value) = 0;
  virtual void AddTimeBooster(Booster& booster) = 0;
  /// An arch or a pipe that is worn for a while. The list lets its time pass; whoever lent it ends it.
  virtual void AddCarPart(Booster& booster) = 0;
  virtual void RemoveTimeBooster(Booster& booster) = 0;
};
void BindBoostersListController(Container& container);
