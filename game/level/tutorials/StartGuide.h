#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/level/hints/TutorialScreen.h"

/// A hand that steers a stick, over the place where the player's own will be.
class SteeringHint final : public Component {
 public:
  Ref<TutorialCursorVIew> hand;
  Ref<Rect> knob;
  std::vector<Ref<Rect>> trail;  // dots on the knob's way
  glm::vec2 way{0};              // that the hand drags the knob, units
  FIELDS(hand, knob, trail, way)

  void OnEnable() override { Object().StartRoutine(hand->Drag({0, 0}, way)); }
  void OnUpdate() override;
};

class StartGuideReferenceHolder final : public Component {
 public:
  Ref<SceneObject> startGuideObject;
  FIELDS(startGuideObject)
};

/// How to steer: shown once in the life of an installation, until the player does it.
class StartGuide {
 public:
  virtual ~StartGuide() = default;
  virtual void ShowGuide() = 0;
  virtual void HideGuide() = 0;
};
void BindStartGuide(Container& container);

/// Pays new players what the upgrades cost that the guide leads them to.
class StartValuesController {
 public:
  virtual ~StartValuesController() = default;
};
void BindStartValuesController(Container& container);

/// For plays that are not about the guide: to their player nothing has to be shown any more, nor given.
void BindPassedGuide(Container& container);
