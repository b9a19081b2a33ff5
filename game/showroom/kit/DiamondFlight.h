#pragma once
#include <vector>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/ui/Graphic.h"
#include "engine/view/Assets.h"
#include "game/basics/sounds/AudioHandler.h"

namespace Kit {

/// Diamonds burst out of where they were won, rest, and fly into their counter. All are one picture over their screen,
/// and go with it.
class DiamondFlight final : public Graphic {
 public:
  /// Speeds are the share of what is left of the way that a diamond makes in each frame.
  struct Course {
    glm::vec2 radius{150, 300};  // of the burst, the least and the most units
    float burstSpeed = 0.8f;
    float burstGap = 0.3f;  // the most seconds by which one starts later than another
    float rest = 0.5f;      // seconds, from the burst until they fly on
    float speed = 0.3f;
    float gain = 0;  // of speed, in each frame
    float gap = 0.3f;
    bool shrinks = false;  // on the way
    bool isHeard = true;
  };
  /// As many as `count` say, or one. Nothing flies from what is not visible.
  static void Start(SceneObject& from, const Rect& goal, int count, const Course& course,
                    std::string sprite = "icons/gem");

  DiamondFlight(Assets& assets, Clock& clock, Random& random, AudioHandler& audio)
      : assets_(assets), clock_(clock), random_(random), audio_(audio) {}
  void OnUpdate() override;
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  struct Diamond {
    glm::vec2 place{0}, goal{0};
    float scale = 1;
    float waits = 0;  // seconds
    float speed = 0;
  };
  void Burst(glm::vec2 from, int count);
  void FlyOn();

  Assets& assets_;
  Clock& clock_;
  Random& random_;
  AudioHandler& audio_;
  Course course_;
  std::string sprite_;
  Ref<const Rect> goal_;
  std::vector<Diamond> diamonds_;
  float rest_ = 0;  // seconds until they fly on
  bool isFlying_ = false;
};

}  // namespace Kit
