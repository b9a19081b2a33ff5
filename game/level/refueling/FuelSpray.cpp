#include "game/level/refueling/FuelSpray.h"

#include "engine/ui/Rect.h"

namespace {

constexpr float DialStart = 215.3f, DialTurn = -250.6f;  // degrees of the dial's end, counterclockwise from the right
constexpr float LifeSeconds = 0.55f;
constexpr float Gravity = 1500;  // units a second, each second

glm::vec2 Direction(float degrees) {
  return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))};
}

}  // namespace

void FuelSpray::OnUpdate() {
  const float seconds = clock_.DeltaTime();
  if (left_ <= 0 && drops_.empty()) return;
  for (Drop& drop : drops_) {
    drop.age += seconds / LifeSeconds;
    drop.speed.y -= Gravity * seconds;
    drop.place += drop.speed * seconds;
  }
  std::erase_if(drops_, [](const Drop& drop) { return drop.age >= 1; });
  due_ = left_ > 0 ? due_ + rate * seconds : 0;
  left_ -= seconds;
  const float end = DialStart + DialTurn * share_;
  const glm::vec2 from = Direction(end) * Object().Get<Rect>()->size.x / 2.f;
  for (; due_ >= 1; --due_) {
    const glm::vec2 way = Direction(end - 90 + random_.Range(-10.f, 85.f));  // ahead and outwards
    drops_.push_back({from, way * speed * random_.Range(0.4f, 1.f), random_.Range(20.f, 50.f)});
  }
  Changed();
}

void FuelSpray::Build(SurfaceBuilder& builder, glm::vec4 area) {
  const glm::vec2 middle((area.x + area.z) / 2, (area.y + area.w) / 2);
  for (const Drop& drop : drops_) {
    const float half = drop.size / 2 * (1 - drop.age * drop.age);
    const glm::vec2 place = middle + drop.place;
    builder.Box({place - half, place + half}, half, colour);
  }
}
