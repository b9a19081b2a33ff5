#pragma once
#include <string>
#include <string_view>

#include "engine/base/Routine.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Graphics.h"

/// A hand whose fingertip is where its object stands. It presses again and again until it is told something else.
class TutorialCursorVIew final : public Component {
 public:
  explicit TutorialCursorVIew(Clock& clock) : clock_(clock) {}

  Ref<Rect> hand;                // its pivot is the fingertip
  std::vector<Ref<Rect>> rings;  // around what is pressed
  Ref<CanvasGroup> ringsGroup;
  FIELDS(hand, rings, ringsGroup)

  static constexpr double AnimationSeconds = 0.25;
  void PressAnimation() { Play(true, true, true); }
  void PushDownAnimation() { Play(false, true, true); }
  void PushUpAnimation() { Play(false, false, true); }
  void HideAnimation() { Play(false, false, false); }
  void ShowAnimation() { Play(false, false, true); }

  /// Shows how to drag from one place to another, in the parent's units, again and again.
  Routine Drag(glm::vec2 from, glm::vec2 to);
  bool IsPressing() const { return presses_; }

  void OnEnable() override;
  void OnUpdate() override;

 private:
  void Play(bool repeats, bool presses, bool visible);
  void Show();

  Clock& clock_;
  bool repeats_ = true, presses_ = true, visible_ = true;
  float pressed_ = 0, alpha_ = 0;  // 0 to 1, on their way there
  double since_ = 0;               // game time of the order
};

class TutorialScreenReferenceHolder final : public Component {
 public:
  Ref<Shade> blockPanel;
  Ref<Rect> frame;  // around what stands above the block panel
  Ref<SceneObject> textPanel;
  Ref<Image> textIcon;
  Ref<Label> text;
  Ref<TutorialCursorVIew> cursor;
  FIELDS(blockPanel, frame, textPanel, textIcon, text, cursor)
};

/// What tutorials show the player with: a hand, a line of text, and a dimmed screen with one thing above it that can be
/// touched.
class TutorialScreenController {
 public:
  virtual ~TutorialScreenController() = default;
  virtual Rect& CursorRectTransform() = 0;
  virtual TutorialCursorVIew& CursorView() = 0;

  virtual void SetText(const std::string& text, std::string_view icon = "icons/engine") = 0;
  virtual void HideText() = 0;

  /// Lifts an element above the block panel, and puts it back to its place among its siblings.
  virtual void ShowElement(Rect& element) = 0;
  virtual void HideElement(Rect& element) = 0;

  /// The hand moves with the target, a little to the lower right of its middle.
  virtual void ShowCursor(Rect& target) = 0;
  virtual void HideCursor() = 0;

  /// Nothing below it can be touched.
  virtual void ShowBlockPanel() = 0;
  virtual void HideBlockPanel() = 0;
};
void BindTutorialScreenController(Container& container);
