#pragma once
#include <vector>

#include "engine/base/Clock.h"
#include "engine/content/Fields.h"
#include "engine/scene/Component.h"
#include "engine/view/ViewSystem.h"

/// The guide line as it is drawn: a band on the ground with arrows that run to its end.
class TutorialPathView final : public Component, private Drawable {
 public:
  TutorialPathView(ViewSystem& view, Clock& clock) : view_(view), clock_(clock) {}
  Colour colour, rim, arrows;
  float width = 1.2f;
  FIELDS(colour, rim, arrows, width)
  RULES(width > 0.4f)

  void ShowPath() { isShown_ = true; }
  void HidePath() { isShown_ = false; }
  bool IsShown() const { return isShown_; }
  /// From the vehicle to where it leads.
  const std::vector<glm::vec3>& Points() const { return points_; }
  void UpdatePath(std::vector<glm::vec3> points) { points_ = std::move(points); }

  void OnEnable() override { view_.Add(*this); }
  void OnDisable() override { view_.Remove(*this); }

 private:
  void Draw(ViewSystem& view) override;
  ViewSystem& view_;
  Clock& clock_;
  bool isShown_ = false;
  std::vector<glm::vec3> points_;
};
