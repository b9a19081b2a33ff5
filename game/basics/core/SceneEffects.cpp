#include "game/basics/core/SceneEffects.h"

namespace VFXUtils {

Routine ScaleSceneObject(Clock& clock, Ref<SceneObject> object, glm::vec3 target, glm::vec3 start, float duration) {
  for (float share = 0; object;) {
    share += clock.DeltaTime() / duration;
    object->SetLocalScale(start + (target - start) * std::clamp(share, 0.f, 1.f));
    if (share >= 1) co_return;
    co_await NextFrame();
  }
}

Routine ScaleDownScaleUp(Clock& clock, Ref<SceneObject> object, std::function<void()> action) {
  return ScaleDownScaleUp(clock, object, object->LocalScale(), std::move(action));
}

Routine ScaleDownScaleUp(Clock& clock, Ref<SceneObject> object, glm::vec3 whole, std::function<void()> action) {
  constexpr float duration = 0.1f;
  const glm::vec3 small(0.1f);
  co_await ScaleSceneObject(clock, object, small, object->LocalScale(), duration);
  if (action) action();
  co_await ScaleSceneObject(clock, object, whole * 1.1f, small, duration);
  if (object) co_await ScaleSceneObject(clock, object, whole, object->LocalScale(), duration);
}

}  // namespace VFXUtils
