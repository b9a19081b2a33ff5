#include "game/daily/slotmachine/SlotMachineBurst.h"

#include <glm/gtc/constants.hpp>

#include "engine/scene/SceneObject.h"

namespace {

constexpr float BurstSeconds = 0.06f;  // from one to the next
constexpr float FlySeconds = 0.75f;
constexpr float Size = 84;
constexpr float Fall = 900;  // units a second, each second

/// Evenly spread over 0 to 1 without a pattern that one sees.
float Spread(int number, float step) {
  const float value = static_cast<float>(number + 1) * step;
  return value - std::floor(value);
}

}  // namespace

void SlotMachineBurst::Play(std::string icon, int count, int bursts) {
  icon_ = std::move(icon);
  count_ = count;
  bursts_ = bursts;
  seconds_ = 0;
  Object().SetActive(true);
  Changed();
}

void SlotMachineBurst::OnUpdate() {
  seconds_ += clock_.DeltaTime();
  if (seconds_ >= Seconds) Object().SetActive(false);
  Changed();
}

void SlotMachineBurst::Build(SurfaceBuilder& builder, glm::vec4) {
  const SpritePlace place = assets_.Sprite(icon_);
  const glm::vec4 uv(place.area.x, place.area.w, place.area.z, place.area.y);
  for (int i = 0; i < count_ * bursts_; ++i) {
    const float time = seconds_ - static_cast<float>(i / count_) * BurstSeconds;
    if (time <= 0 || time >= FlySeconds) continue;
    const float angle = Spread(i, 0.6180340f) * 2 * glm::pi<float>(), speed = 500 + 800 * Spread(i, 0.7548777f);
    const glm::vec2 middle =
        speed * time * glm::vec2(std::cos(angle), std::sin(angle)) - glm::vec2(0, Fall * time * time);
    const float left = 1 - time / FlySeconds;
    const glm::vec2 half(Size / 2 * (0.6f + 0.6f * Spread(i, 0.5698403f)));
    builder.Picture({middle - half, middle + half}, uv, colour.WithAlpha(std::min(1.f, 3 * left)));
  }
}
