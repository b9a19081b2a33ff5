#pragma once
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"

enum class MapLevelState { Active = 0, NotPassed = 1, NewLevel = 2, Passed = 3 };

/// The button on the ground of a place, with its number.
class MapLevelViewButton {
 public:
  virtual ~MapLevelViewButton() = default;
  Event<> OnButtonPressed;
  virtual SceneObject& ButtonTransform() const = 0;
  virtual bool Interactable() const = 0;
  virtual void SetInteractable(bool interactable) = 0;
  virtual void SetState(MapLevelState state) = 0;         // at once
  virtual void TransitionState(MapLevelState state) = 0;  // as the player watches
};

/// One place of the map: its button, what was built there, and the people who wait or cheer.
class MapLevelView {
 public:
  virtual ~MapLevelView() = default;
  virtual MapLevelViewButton& LevelViewButton() const = 0;
  virtual int LevelIndex() const = 0;         // of the level, or of the bonus place among its like
  virtual int GeneralLevelIndex() const = 0;  // the position among all places
  virtual int LevelPartNumber() const = 0;    // 0 to 3: within its part of the map
  virtual int PartNumber() const = 0;         // 0 to 2: that part among the three that stand
  virtual void SetPartNumber(int number) = 0;
  Event<MapLevelView&> OnButtonPressed;

  virtual void SetState(MapLevelState state) = 0;
  virtual void LeaveLevel() = 0;     // the vehicle drives off
  virtual void PassedLevel() = 0;    // stars and cheers
  virtual void TravelLevel() = 0;    // the vehicle has arrived
  virtual void SetNewLevel() = 0;    // it opens
  virtual void ShowMiniature() = 0;  // of what was built there
};
