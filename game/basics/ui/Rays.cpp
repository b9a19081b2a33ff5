#include "game/basics/ui/Rays.h"

#include <array>
#include <glm/gtc/constants.hpp>

#include "engine/scene/SceneObject.h"
#include "engine/ui/Canvas.h"

void Rays::Shine(Tweens& tweens) {
  constexpr float seconds = 0.9f, smallest = 0.4f;
  SceneObject& light = Object();
  CanvasGroup& group = *light.Get<CanvasGroup>();
  tweens.StopAllOf(*this);
  light.SetActive(true);
  tweens.Start(Tween(seconds, [&light, &group](float share) {
                 group.alpha = 1 - share * share;
                 light.SetLocalScale(glm::vec3(glm::mix(smallest, 1.f, share)));
               }).OnComplete([&light] {
                   light.SetActive(false);
                 }).Of(*this));
}

void Rays::Build(SurfaceBuilder& builder, glm::vec4 area) {
  const glm::vec2 middle = glm::vec2(area.x + area.z, area.y + area.w) / 2.f;
  const float reach = (area.z - area.x) / 2, turn = 2 * glm::pi<float>() / static_cast<float>(count);
  const auto end = [&](float turns) {
    const float angle = (turns - 0.25f) * turn;  // from upright, where the middle of the first beam is
    const glm::vec2 way(std::sin(angle), std::cos(angle));
    return SurfaceBuilder::Corner(middle + way * reach, fades ? colour.WithAlpha(0) : colour);
  };
  for (int i = 0; i < count; ++i) {
    const float beam = static_cast<float>(i);
    builder.Triangles(std::array{SurfaceBuilder::Corner(middle, colour), end(beam), end(beam + 0.5f)},
                      std::array<std::uint32_t, 3>{0, 1, 2});
  }
}
