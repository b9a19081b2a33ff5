#include "game/showroom/kit/DiamondFlight.h"

#include <algorithm>

#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"

namespace Kit {

constexpr float FullSize = 90;  // units, of the largest diamond
constexpr float NearEnough = 5;

void DiamondFlight::Start(SceneObject& from, const Rect& goal, int count, const Course& course, std::string sprite) {
  if (!from.IsActiveInScene()) return;
  SceneObject& flight = from.GetScene().Create("DiamondFlight", &from.GetInParents<Canvas>()->Object());
  flight.Add<Rect>([](Rect& rect) {
    rect.anchors = {glm::vec2(0), glm::vec2(1)};
    rect.size = glm::vec2(0);
  });
  flight.Add<DiamondFlight>([&](DiamondFlight& all) {
    all.course_ = course;
    all.sprite_ = std::move(sprite);
    all.goal_ = goal;
    all.Burst(flight.InverseTransformPoint(from.Position()), std::max(count, 1));
  });
}

void DiamondFlight::Burst(glm::vec2 from, int count) {
  if (course_.isHeard) audio_.PlayOneShot(ClipName::Crumbled, 1);
  rest_ = course_.rest;
  for (int i = 0; i < count; ++i) {
    const float angle = glm::radians(random_.Range(0.f, 360.f));
    const float radius = random_.Range(course_.radius.x, course_.radius.y);
    diamonds_.push_back({.place = from,
                         .goal = from + glm::vec2(std::cos(angle), std::sin(angle)) * radius,
                         .scale = random_.Range(0.7f, 1.f),
                         .waits = random_.Range(0.f, course_.burstGap),
                         .speed = course_.burstSpeed});
  }
}

void DiamondFlight::FlyOn() {
  isFlying_ = true;
  if (course_.isHeard) audio_.Fly(1);
  const glm::vec2 goal = Object().InverseTransformPoint(goal_->WorldMiddle());
  for (Diamond& diamond : diamonds_) {
    diamond.goal = goal;
    diamond.waits = random_.Range(0.f, course_.gap);
    diamond.speed = course_.speed;
  }
}

void DiamondFlight::OnUpdate() {
  rest_ -= clock_.DeltaTime();
  if (!isFlying_ && rest_ <= 0) FlyOn();
  for (Diamond& diamond : diamonds_) {
    diamond.waits -= clock_.DeltaTime();
    if (diamond.waits > 0) continue;
    diamond.place += (diamond.goal - diamond.place) * diamond.speed;
    if (!isFlying_) continue;
    if (course_.shrinks) diamond.scale *= 1 - diamond.speed / 2;
    diamond.speed = std::min(diamond.speed + course_.gain, 1.f);
  }
  if (isFlying_) {
    std::erase_if(diamonds_, [](const Diamond& diamond) {
      return diamond.waits <= 0 && glm::distance(diamond.place, diamond.goal) <= NearEnough;
    });
  }
  Changed();
  if (diamonds_.empty()) Object().Destroy();
}

void DiamondFlight::Build(SurfaceBuilder& builder, glm::vec4) {
  const SpritePlace look = assets_.Sprite(sprite_);
  const glm::vec4 uv(look.area.x, look.area.w, look.area.z, look.area.y);
  const glm::vec2 half = look.size / std::max(look.size.x, look.size.y) * FullSize / 2.f;
  for (const Diamond& diamond : diamonds_) {
    const glm::vec2 corner = half * diamond.scale;
    builder.Picture({diamond.place - corner, diamond.place + corner}, uv, colour);
  }
}

}  // namespace Kit
