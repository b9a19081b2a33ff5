#include "game/level/collecting/TrunkCapacity.h"

#include "engine/content/Content.h"
#include "game/basics/ui/GameScreen.h"
#include "game/level/collecting/CollectableHandler.h"
#include "game/level/vehicle/EconomyCalculator.h"

namespace {

class TrunkCapacityControllerImpl final : public TrunkCapacityController, public Initializable {
 public:
  TrunkCapacityControllerImpl(CustomGameScreenReferenceHolder& screen, CollectableHandler& trunk,
                              EconomyCalculator& economy, Content& content)
      : gauge_(*screen.trunk),
        trunk_(trunk),
        economy_(economy),
        low_(content.FindColour("primary")),
        middle_(content.FindColour("coin")),
        high_(content.FindColour("danger")) {}

  void Initialize() override {
    subscriptions_.On(trunk_.OnChangeAmountCollectedCube, [this](int amount) {
      amount_ = amount;
      ResetSlider();
    });
    ResetSlider();
  }
  bool TrunkBoosterPurchased() const override { return isInfinite_; }
  void SetTrunkBoosterPurchased(bool value) override { isInfinite_ = value; }

  void ResetSlider() override {
    const int capacity = economy_.TrunkCapacity();
    const float share = static_cast<float>(amount_) / static_cast<float>(std::max(1, capacity));
    gauge_.fill->SetAmount(isInfinite_ ? 1 : std::clamp(share, 0.f, 1.f));
    gauge_.fill->SetColour(isInfinite_ || share <= 0.33f ? low_ : share <= 0.66f ? middle_ : high_);
    gauge_.value->SetText(isInfinite_ ? fmt::format("{}/MAX", amount_) : fmt::format("{}/{}", amount_, capacity));
  }

 private:
  GaugeReferenceHolder& gauge_;
  CollectableHandler& trunk_;
  EconomyCalculator& economy_;
  Colour low_, middle_, high_;
  int amount_ = 0;
  bool isInfinite_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindTrunkCapacityController(Container& container) {
  container.Single<TrunkCapacityControllerImpl>().As<TrunkCapacityController>();
}
