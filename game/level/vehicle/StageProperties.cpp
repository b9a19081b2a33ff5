#include "game/level/vehicle/StageProperties.h"

#include <stdexcept>

#include "game/basics/core/Player.h"
#include "game/level/ground/ActiveBoosters.h"
#include "game/level/ground/UpgradeController.h"
#include "game/level/vehicle/BladeView.h"

namespace {

class StagePropertiesImpl final : public StageProperties {
 public:
  StagePropertiesImpl(Player& properties, BladesParent& blades, Lazy<ActiveBoosters> boosters,
                      Lazy<AllUpgradesHolder> lines)
      : properties_(properties), blades_(blades), boosters_(boosters), lines_(lines) {}

  int Index(Item item) const override {
    const bool isWidest =
        item == Item::BladeWidth && (IsOwned(BoosterType::MaxUpgrade) || IsOwned(BoosterType::MaxBlade));
    return isWidest ? MaxIndex(item) : Stored(item);
  }
  int MaxIndex(Item item) const override {
    switch (item) {
      case Item::BladeWidth:
        return static_cast<int>(blades_.colliderSizes.size()) - 1;
      case Item::BladeSteel:
        return static_cast<int>(blades_.steels.size()) - 1;
      case Item::BladeForm:
        return static_cast<int>(blades_.forms.size()) - 1;
      case Item::TrunkCapacity:
        return lines_->Get(UpgradeType::Trunk).MaxUpgradeLevel();
      case Item::Wheels:
        return lines_->Get(UpgradeType::Wheels).MaxUpgradeLevel();
    }
    throw std::out_of_range("item");
  }
  int TempIndex(Item item) const override {
    const bool isBest = boosters_->CheckActiveBooster(BoosterType::MaxUpgrade) ||
                        (item == Item::BladeWidth && boosters_->CheckActiveBooster(BoosterType::MaxBlade));
    return isBest ? MaxIndex(item) : Stored(item);
  }
  int Stage(Item item) const override { return MaxIndex(item) > 0 ? Saved(item) / MaxIndex(item) : 0; }

 private:
  bool IsOwned(BoosterType type) const { return boosters_->CheckIAPActiveBooster(type); }
  int Saved(Item item) const {
    switch (item) {
      case Item::BladeWidth:
        return properties_.BladeWidthIndex();
      case Item::BladeSteel:
        return properties_.BladeSteelIndex();
      case Item::BladeForm:
        return properties_.BladeFormsIndex();
      case Item::TrunkCapacity:
        return properties_.TrunkCapacityIndex();
      case Item::Wheels:
        return properties_.WheelsIndex();
    }
    throw std::out_of_range("item");
  }
  int Stored(Item item) const {
    const bool isBlade = item != Item::TrunkCapacity && item != Item::Wheels;
    return isBlade ? Saved(item) % (MaxIndex(item) + 1) : Saved(item);
  }

  Player& properties_;
  BladesParent& blades_;
  Lazy<ActiveBoosters> boosters_;
  Lazy<AllUpgradesHolder> lines_;
};

}  // namespace

void BindStageProperties(Container& container) {
  container.Single<StagePropertiesImpl>().As<StageProperties>();
}
