#include "game/ui/Rays.h"

#include <array>
#include <glm/gtc/constants.hpp>

void Rays::Build(SurfaceBuilder& builder, glm::vec4 area) {
  SurfaceVertex like;
  like.kind = SurfaceVertex::Kind::Box;
  like.shape = {1e6f, 1e6f, 0, 0};  // no edge of it is near
  like.colour = PackedColour::Of(colour);
  const glm::vec2 middle(area.x + area.z, area.y + area.w);
  const float reach = (area.z - area.x) / 2, turn = 2 * glm::pi<float>() / static_cast<float>(count);
  for (int i = 0; i < count; ++i) {
    std::array<SurfaceVertex, 3> corners{like, like, like};
    for (std::size_t side = 0; side < 3; ++side) {
      const float angle = (static_cast<float>(i) + 0.5f * static_cast<float>(side == 2)) * turn;
      const glm::vec2 out = side == 0 ? glm::vec2(0) : glm::vec2(std::cos(angle), std::sin(angle)) * reach;
      corners[side].position = glm::vec3(middle / 2.f + out, 0);
      if (fades && side > 0) corners[side].colour = PackedColour::Of(colour.WithAlpha(0));
    }
    builder.Triangles(corners, std::array<std::uint32_t, 3>{0, 2, 1});
  }
}
