#include <fmt/format.h>

#include "engine/content/Content.h"
#include "engine/scene/ObjectTweens.h"
#include "game/basics/ui/GameScreen.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/ground/UpgradeController.h"

namespace {

constexpr float LowShare = 0.33f, HalfShare = 0.66f;  // shares of the tank where the colour changes

class FuelTankCapacityViewImpl final : public FuelTankCapacityView, public Initializable {
 public:
  FuelTankCapacityViewImpl(CustomGameScreenReferenceHolder& screen, Content& content, Tweens& tweens)
      : gauge_(*screen.fuel),
        tweens_(tweens),
        full_(content.FindColour("primary")),
        half_(content.FindColour("coin")),
        low_(content.FindColour("danger")) {}

  void Initialize() override {
    subscriptions_.On(gauge_.plus->OnClick, [this] { OnFuelTankCapacityClicked.Raise(); });
  }

  void UpdateValue(float currentValue, float maxValue) override {
    const float share = maxValue > 0 ? std::clamp(currentValue / maxValue, 0.f, 1.f) : 0;
    gauge_.fill->SetAmount(share);
    gauge_.fill->SetColour(share <= LowShare ? low_ : share <= HalfShare ? half_ : full_);
    gauge_.value->SetText(fmt::format("{:.0f}/{:.0f}", currentValue * ShownScale, maxValue * ShownScale));
    Animate(share <= 0 ? Alarm::Empty : share < LowShare ? Alarm::Low : Alarm::None);
  }
  void SetInfinityFuel() override {
    gauge_.fill->SetAmount(1);
    gauge_.fill->SetColour(half_);
    gauge_.value->SetText("MAX/MAX");
    Animate(Alarm::None);
  }

 private:
  enum class Alarm { None, Low, Empty };

  void Animate(Alarm alarm) {
    const Alarm before = std::exchange(alarm_, alarm);
    if (before == alarm) return;
    tweens_.Stop(animation_);
    SceneObject& icon = gauge_.icon->Object();
    switch (alarm) {
      case Alarm::None:
        animation_ = tweens_.Start(ScaleTo(icon, glm::vec3(1), 0.2f));
        gauge_.icon->SetColour({});
        gauge_.warning->SetColour({1, 1, 1, 0});
        break;
      case Alarm::Low:
        animation_ = tweens_.Start(PunchScale(icon, glm::vec3(0.1f), 0.5f, 1, 0.1f).Loops(-1));
        break;
      case Alarm::Empty:
        if (before == Alarm::None) return StartPulse();
        animation_ = tweens_.Start(ScaleTo(icon, glm::vec3(1), 0.1f).OnComplete([this] { StartPulse(); }));
        break;
    }
  }
  void StartPulse() {
    animation_ = tweens_.Start(Tween(0.2f, [this](float share) { Pulse(share); })
                                   .Loops(-1, Tween::Loop::BackAndForth)
                                   .Of(gauge_.icon->Object()));
  }
  /// The icon swells and reddens while a ring closes round it.
  void Pulse(float share) {
    gauge_.icon->Object().SetLocalScale(glm::vec3(1 + 0.2f * share));
    gauge_.icon->SetColour({1, 1 - share, 1 - share, 1});
    gauge_.warning->SetColour({low_.r, low_.g, low_.b, 0.8f * share});
    gauge_.warning->Object().SetLocalScale(glm::vec3(1.5f - 0.5f * share));
  }

  GaugeReferenceHolder& gauge_;
  Tweens& tweens_;
  Colour full_, half_, low_;
  Alarm alarm_ = Alarm::None;
  TweenId animation_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindFuelTankCapacityView(Container& container) {
  container.Single<FuelTankCapacityViewImpl>().As<FuelTankCapacityView>();
}
