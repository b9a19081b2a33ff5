#include "game/journey/map/MapBlind.h"

#include <array>
#include <cmath>
#include <glm/gtc/constants.hpp>

#include "engine/scene/ObjectTweens.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/sounds/AudioHandler.h"

void MapWave::SetEdges(float upper, float lower) {
  upper_ = upper;
  lower_ = lower;
  Changed();
}

void MapWave::Build(SurfaceBuilder& builder, glm::vec4 area) {
  Sheet(builder, area, 0, crest);
  Sheet(builder, area, 34, shallow);
  Sheet(builder, area, 104, colour);
}

void MapWave::Sheet(SurfaceBuilder& builder, glm::vec4 area, float inset, Colour colour) const {
  constexpr float step = 18, length = 270, height = 37;  // canvas units
  const float whole = area.w - area.y;
  const auto edge = [&](float x, bool isUpper) {
    const float wave = std::sin((x - area.x) / length * 2 * glm::pi<float>()) * height;
    const float y = area.y + whole * (isUpper ? upper_ : lower_) + (isUpper ? -inset : inset) + wave;
    return SurfaceBuilder::Corner({x, y}, colour);
  };
  for (float x = area.x; x < area.z; x += step) {
    const std::array corners{edge(x, false), edge(x, true), edge(x + step, true), edge(x + step, false)};
    if (corners[1].position.y <= corners[0].position.y) continue;
    builder.Triangles(corners, std::array<std::uint32_t, 6>{0, 1, 2, 0, 2, 3});
  }
}

namespace {

constexpr float Below = -0.15f, Above = 1.15f;  // shares of the screen at which no foam is seen
constexpr float SignSeconds = 0.2f;

class MapBlindViewImpl final : public MapBlindView {
 public:
  MapBlindViewImpl(MapBlindReferenceHolderComponent& parts, AudioHandler& audio, Tweens& tweens)
      : parts_(parts), audio_(audio), tweens_(tweens) {}

  Routine ShowBlind() override {
    audio_.PlayBlind();
    Roll(Below, Above, Below, Below);
    parts_.sign->SetLocalScale(glm::vec3(0));
    tweens_.Start(
        ScaleTo(*parts_.sign, glm::vec3(1), SignSeconds).Ease(Easing::OutBack).Delay(parts_.seconds - SignSeconds));
    co_await Seconds(parts_.seconds);
  }
  Routine HideBlind() override {
    audio_.PlayBlind();
    Roll(Above, Above, Below, Above);
    parts_.sign->SetLocalScale(glm::vec3(1));
    tweens_.Start(ScaleTo(*parts_.sign, glm::vec3(0), SignSeconds).Ease(Easing::InBack));
    co_await Seconds(parts_.seconds);
    parts_.blindObject->SetActive(false);
  }

 private:
  void Roll(float upperFrom, float upperTo, float lowerFrom, float lowerTo) {
    parts_.blindObject->SetActive(true);
    parts_.wave->SetEdges(upperFrom, lowerFrom);
    tweens_.Start(Tween(parts_.seconds,
                        [=, wave = parts_.wave.Get()](float share) {
                          wave->SetEdges(glm::mix(upperFrom, upperTo, share), glm::mix(lowerFrom, lowerTo, share));
                        })
                      .Ease(Easing::InOutSine)
                      .Of(*parts_.wave));
  }

  MapBlindReferenceHolderComponent& parts_;
  AudioHandler& audio_;
  Tweens& tweens_;
};

class MapScreenBlindControllerImpl final : public MapScreenBlindController {
 public:
  MapScreenBlindControllerImpl(MapBlindView& blind, WaitingView& waiting) : blind_(blind), waiting_(waiting) {}
  void ShowMap() override { waiting_.StartRoutine(blind_.HideBlind()); }
  Routine HideMap() override { return blind_.ShowBlind(); }

 private:
  MapBlindView& blind_;
  WaitingView& waiting_;
};

}  // namespace

void BindMapBlindView(Container& container) {
  container.Single<MapBlindViewImpl>().As<MapBlindView>();
}
void BindMapScreenBlindController(Container& container) {
  container.Single<MapScreenBlindControllerImpl>().As<MapScreenBlindController>();
}
