#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "engine/view/Camera.h"
#include "engine/view/Particles.h"
#include "game/basics/sounds/AudioHandler.h"

/// The open map: its world and the few things that lie over it.
class MapReferenceHolder final : public Component {
 public:
  Ref<SceneObject> parent;  // carries the parts of the map; scrolling moves it
  Ref<Camera> camera;
  Ref<Button> closeButton, travelNextLevelButton;
  Ref<Label> travelButtonText;  // the number of the furthest level
  Ref<Particles> smokeParticle;
  TemplateName part, firstPart, lastPart;
  FIELDS(parent, camera, closeButton, travelNextLevelButton, travelButtonText, smokeParticle, part, firstPart, lastPart)
};

/// What stays in gentle motion: a boat on the waves, a glow that breathes.
class Swaying final : public Component {
 public:
  explicit Swaying(Clock& clock) : clock_(clock) {}
  float degrees = 0;  // to each side
  float growth = 0;   // share of its size
  float seconds = 3;  // there and back
  FIELDS(degrees, growth, seconds)
  RULES(seconds > 0)
  void OnEnable() override { rest_ = Object().LocalRotation(); }
  void OnUpdate() override;

 private:
  Clock& clock_;
  glm::quat rest_{1, 0, 0, 0};
};

/// The sounds of the open map.
class MapAudioHandler final {
 public:
  explicit MapAudioHandler(AudioHandler& audio) : audio_(audio) {}
  MapAudioHandler(const MapAudioHandler&) = delete;

  void PlayComplete() { audio_.PlayOneShot(ClipName::MapComplete, 1); }
  void PlayMove() { audio_.PlayOneShot(ClipName::MapMove, 1); }
  void StopMove() { audio_.PlayOneShot(ClipName::MapStopMove, 1); }  // the vehicle brakes
  void PlayClick() { audio_.Clicked(); }
  void PlayBlind() { audio_.PlayBlind(); }

 private:
  AudioHandler& audio_;
};

/// The camera above the open map. It hangs on a point that can follow the vehicle.
class MapCameraController {
 public:
  virtual ~MapCameraController() = default;
  virtual void StartFollow(SceneObject& target) = 0;
  virtual void StopFollow() = 0;
  /// Comes down to a place. A lens that is wider by some factor shows more round it.
  virtual void FocusOnPosition(SceneObject& target, float zoom, float wider = 1) = 0;
  virtual void UnFocus() = 0;
};
void BindMapCameraController(Container& container);

/// Lies over the whole map and hears what the finger does.
class MapControlPanelComponent final : public Component, public PressHandler, public DragHandler {
 public:
  Event<const PointerEvent&> OnPointerDownEvent, OnPointerClickEvent, OnDragEvent, OnPointerUpEvent;

  void PointerDown(const PointerEvent& event) override { OnPointerDownEvent.Raise(event); }
  void PointerUp(const PointerEvent& event) override { OnPointerUpEvent.Raise(event); }
  void PointerClick(const PointerEvent& event) override { OnPointerClickEvent.Raise(event); }
  bool TakesDrag(glm::vec2) const override { return true; }
  void Drag(const PointerEvent& event) override { OnDragEvent.Raise(event); }
};

/// Moves the map under a finger, which it follows and then outruns. The map moves by one part at most: then whoever
/// makes the parts adds one there and says so.
class MapScroll {
 public:
  virtual ~MapScroll() = default;
  Event<> OnCreateAfterPart;
  Event<> OnCreateBeforePart;
  virtual bool Stop() const = 0;
  virtual void AddPartAfter() = 0;
  virtual void AddPartBefore() = 0;
  virtual void StopScroll() = 0;  // for as long as the map is open
  virtual void SetStartPosition(float deltaPosition) = 0;
};
void BindMapScroll(Container& container);

/// Presses the buttons that stand on the map.
class MapControl {
 public:
  virtual ~MapControl() = default;
  virtual void StopControl() = 0;  // for as long as the map is open
};
void BindMapControl(Container& container);
