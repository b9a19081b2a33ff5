#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/physics/Collider.h"
#include "engine/ui/WorldLabel.h"

/// What a part of a place consists of. Its collider is in the vehicle's way.
class DecorationPart final : public Component {
 public:
  Ref<BoxCollider> area;     // a trigger round it feels the vehicle
  Ref<SceneObject> objects;  // they pop up one after another
  Ref<SceneObject> frame;
  Ref<SceneObject> counter;     // bounces when a box arrives
  glm::vec3 counterOfFirst{0};  // its place on the first frame, to which the road leads
  Ref<WorldLabel> count;
  bool onSecondField = false;  // it stands at the same place of the level's second field
  FIELDS(area, objects, frame, counter, counterOfFirst, count, onSecondField)
};

/// Takes three boxes from the vehicle, once, and turns into what they hold. Nothing touches it before its frame shows.
class DecorationScenePartController {
 public:
  virtual ~DecorationScenePartController() = default;
  Event<> OnCubesCollectedEvent;  // the vehicle has given its boxes
  Event<> OnSaveFinishedEvent;    // the last one has landed
  Event<> OnFinishedEvent;        // everything stands

  virtual void ShowFrame() = 0;
  /// Built before: no show, nobody is told.
  virtual void ShowObject() = 0;
  virtual bool WaitsForBoxes() const = 0;
  virtual const DecorationPart& Parts() const = 0;
};

/// Offers Factory<DecorationScenePartController, DecorationPart&, bool>; true for the first part of a place, which
/// opens without a look of the camera.
void BindDecorationScenePartController(Container& container);
