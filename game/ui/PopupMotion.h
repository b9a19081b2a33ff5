#pragma once
#include "engine/base/Tween.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"

/// How a popup comes and goes: it fades in while its panel swells to its size, and shrinks away. Needs a CanvasGroup on
/// the same object.
class PopupMotion final : public Component {
 public:
  explicit PopupMotion(Tweens& tweens) : tweens_(tweens) {}
  Ref<SceneObject> panel;
  FIELDS(panel)

  /// Switches a popup on, also one that is just going away.
  static void Show(SceneObject& popup);
  /// False while it is going away.
  static bool IsShown(const SceneObject& popup);
  static constexpr float HideSeconds = 0.15f;
  /// Lets the popup go and switches it off; at once when it has no motion. Its buttons are dead meanwhile.
  static void Hide(SceneObject& popup);

  void OnEnable() override;

 private:
  void Draw(float share);
  void Leave();
  Tweens& tweens_;
  float shown_ = 0;
  bool isLeaving_ = false;
  TweenId motion_;
};
