#pragma once
#include "engine/base/Clock.h"
#include "engine/ui/Graphic.h"
#include "engine/view/Assets.h"

/// Pictures of what has matched, thrown out of the reels in bursts. Its object is on while they fly.
class SlotMachineBurst final : public Graphic {
 public:
  SlotMachineBurst(Assets& assets, Clock& clock) : assets_(assets), clock_(clock) {}
  FIELDS(colour)

  static constexpr float Seconds = 2;
  /// `bursts` of `count` pictures each. One of the icons: they are always in memory.
  void Play(std::string icon, int count, int bursts);

  void OnUpdate() override;
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  Assets& assets_;
  Clock& clock_;
  std::string icon_;
  int count_ = 0, bursts_ = 0;
  float seconds_ = 0;
};
