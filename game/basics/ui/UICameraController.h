#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// For screens with 3D models among their panels: the interface draws those by itself (ModelView), so all that such a
/// screen settles is whether the level is drawn behind it. One that covers the whole display switches it off.
class UICameraController {
 public:
  virtual ~UICameraController() = default;
  Event<> OnScreenSpaceCameraModeActivated;  // such a screen has come
  Event<> OnDefaultModeActivated;            // the level has the display again

  /// A screen with models comes: with the level behind it or without.
  virtual void SetModeScreenSpaceCamera(bool mainCameraEnabled) = 0;
  /// It has gone.
  virtual void SetDefaultRenderMode() = 0;
  /// In between.
  virtual void SetMainCameraEnable(bool enable) = 0;
};
void BindUICameraController(Container& container);
