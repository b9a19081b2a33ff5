#pragma once
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Tween.h"
#include "engine/content/Content.h"
#include "engine/ui/Graphic.h"

/// Coloured cubes that burst out of the middle of its rectangle when it is switched on, and then sink slowly without
/// end. What matters stays free of them: <use template="ui/confetti"/>.
class Confetti final : public Graphic {
 public:
  explicit Confetti(Clock& clock) : clock_(clock) {}

  int count = 110;
  glm::vec4 free{0};  // lower left and upper right corner, from the middle; they fade before it
  std::vector<Colour> colours;
  FIELDS(count, free, colours)
  RULES(count >= 0 && count <= 10000, !colours.empty())  // more take the memory

  /// A handful round an object of the interface that is new to the player, over all else on its canvas. It goes by
  /// itself.
  static void BurstRound(const SceneObject& place, Content& content, Tweens& tweens);

  void OnEnable() override { seconds_ = 0; }
  void OnUpdate() override {
    seconds_ += clock_.DeltaTime();
    Changed();
  }
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  Clock& clock_;
  float seconds_ = 0;
};
