#include "game/level/boosters/BoostersInfo.h"

#include <map>

#include "game/basics/localization/Texts.h"

namespace {

class BoostersInfoImpl final : public BoostersInfo {
 public:
  explicit BoostersInfoImpl(ILocalizedGame& texts)
      : entries_{{BoosterType::InfiniteCapacity, {"infinite-capacity", texts.InfiniteCapacity()}},
                 {BoosterType::Magnet, {"magnet", texts.Magnet()}},
                 {BoosterType::MaxBlade, {"max-blade", texts.MaxTool()}},
                 {BoosterType::Drone, {"drone", texts.Drone()}},
                 {BoosterType::Sell, {"sell", texts.Plus20PSell()}},
                 {BoosterType::MaxUpgrade, {"max-upgrade", texts.MaxUpgrade()}},
                 {BoosterType::MaxSpeed, {"max-speed", texts.MaxSpeedOneLine()}},
                 {BoosterType::InfiniteFuel, {"infinite-fuel", texts.InfiniteFuel()}},
                 {BoosterType::MaxPower, {"max-power", texts.MaxPower()}},
                 {BoosterType::AllBoosters, {"all", texts.AllBoosters()}}} {
    for (auto& [type, entry] : entries_) entry.icon.insert(0, "icons/booster-");
    for (const BoosterType type : {BoosterType::MaxSpeed, BoosterType::InfiniteFuel, BoosterType::MaxPower}) {
      entries_[type].alternativeIcon = entries_[type].icon + "-alternative";
    }
    entries_[BoosterType::ArchPart] = {"icons/wheel-arch", texts.ArchPartTitle()};
    entries_[BoosterType::PipePart] = {"icons/exhaust-pipes", texts.PipePartTitle()};
  }
  const std::string& GetIconByType(BoosterType type, bool alternativeIcon) const override {
    const Entry& entry = entries_.at(type);
    return alternativeIcon && !entry.alternativeIcon.empty() ? entry.alternativeIcon : entry.icon;
  }
  const std::string& GetNameByType(BoosterType type) const override { return entries_.at(type).name; }

 private:
  struct Entry {
    std::string icon, name, alternativeIcon;
  };
  std::map<BoosterType, Entry> entries_;
};

}  // namespace

void BindBoostersInfo(Container& container) {
  container.Single<BoostersInfoImpl>().As<BoostersInfo>();
}
