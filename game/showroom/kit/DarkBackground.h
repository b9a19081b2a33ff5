#pragma once
#include "engine/base/Tween.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

namespace Kit {

/// Darkens what lies behind a screen little by little. Needs a CanvasGroup on the same object.
class DarkBackground final : public Component {
 public:
  explicit DarkBackground(Tweens& tweens) : tweens_(tweens) {}
  float seconds = 0.6f;
  FIELDS(seconds)
  RULES(seconds > 0)

  void OnEnable() override {
    Object().Get<CanvasGroup>()->alpha = 0;
    FadeTo(1, nullptr);
  }
  /// As slowly as it came, and then it is off.
  void Disappear() {
    FadeTo(0, [this] { Object().SetActive(false); });
  }

 private:
  void FadeTo(float alpha, std::function<void()> then) {
    CanvasGroup& group = *Object().Get<CanvasGroup>();
    tweens_.Stop(fading_);
    fading_ = tweens_.Start(
        Tween(seconds, [&group, from = group.alpha, alpha](float share) { group.alpha = glm::mix(from, alpha, share); })
            .OnComplete(std::move(then))
            .Of(*this));
  }
  Tweens& tweens_;
  TweenId fading_;
};

}  // namespace Kit
