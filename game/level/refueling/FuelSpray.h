#pragma once
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/ui/Graphic.h"

/// Drops that fly off a dial where it fills. It has the dial's own rectangle.
class FuelSpray final : public Graphic {
 public:
  FuelSpray(Clock& clock, Random& random) : clock_(clock), random_(random) {}

  float rate = 110;   // drops a second
  float speed = 950;  // units a second
  FIELDS(colour, rate, speed)
  RULES(rate > 0)

  void Play(float seconds) { left_ = seconds; }
  /// Those in the air finish their way.
  void Stop() { left_ = 0; }
  /// How full the dial is, from 0 to 1.
  void SetShare(float share) { share_ = share; }

  void OnUpdate() override;
  void OnDisable() override { drops_.clear(); }
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  struct Drop {
    glm::vec2 place, speed;
    float size;     // units
    float age = 0;  // share of its life
  };
  Clock& clock_;
  Random& random_;
  float share_ = 0, left_ = 0, due_ = 0;
  std::vector<Drop> drops_;
};
