#include "engine/scene/ObjectTweens.h"

#include <glm/gtc/constants.hpp>

Tween ScaleTo(SceneObject& object, glm::vec3 goal, float seconds) {
  auto start = std::make_shared<glm::vec3>();
  return Tween(
             seconds, [&object, goal, start](float share) { object.SetLocalScale(glm::mix(*start, goal, share)); },
             [&object, start] { *start = object.LocalScale(); })
      .Of(object);
}

void PopIn(Tweens& tweens, SceneObject& object, float seconds, float from) {
  object.SetActive(true);
  object.SetLocalScale(glm::vec3(from));
  tweens.Start(ScaleTo(object, glm::vec3(1), seconds).Ease(Easing::OutBack));
}

Tween PunchScale(SceneObject& object, glm::vec3 amount, float seconds, int vibrato, float elasticity) {
  const float halves = static_cast<float>(vibrato) + (elasticity > 0 ? 1.f : 0.f);  // swings out, one after another
  return Tween(seconds,
               [&object, amount, halves, elasticity](float share) {
                 const float swing = std::sin(share * halves * glm::pi<float>()) * (1 - share);
                 object.SetLocalScale(glm::vec3(1) + amount * (swing < 0 ? swing * elasticity : swing));
               })
      .Ease(Easing::Linear)
      .Of(object);
}

Tween Shake(Random& random, float seconds, float strength, int vibrato, std::function<void(glm::vec3)> apply) {
  struct Jerk {
    int number = -1;
    glm::vec3 from{0}, to{0};
  };
  const float count = std::max(1.f, static_cast<float>(vibrato) * seconds);
  return Tween(seconds,
               [&random, strength, count, apply = std::move(apply), jerk = Jerk{}](float share) mutable {
                 const float at = share * count;
                 if (const int number = static_cast<int>(at); number != jerk.number) {
                   jerk = {number, jerk.to, random.OnUnitSphere() * strength * (1 - share)};
                 }
                 apply(share >= 1 ? glm::vec3(0) : glm::mix(jerk.from, jerk.to, at - static_cast<float>(jerk.number)));
               })
      .Ease(Easing::Linear);
}
