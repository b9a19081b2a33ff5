#include "game/basics/services/AdsPlacement.h"

#include <algorithm>
#include <stdexcept>

namespace {

const char* BoosterName(BoosterType type) {
  switch (type) {
    case BoosterType::InfiniteCapacity:
      return "CAPACITY";
    case BoosterType::Magnet:
      return "MAGNET";
    case BoosterType::MaxBlade:
      return "BLADE";
    case BoosterType::Drone:
      return "DRONE";
    case BoosterType::Sell:
      return "SALES";
    case BoosterType::MaxUpgrade:
      return "MAX_UPGRADE";
    case BoosterType::MaxSpeed:
      return "SPEED";
    case BoosterType::InfiniteFuel:
      return "FUEL";
    case BoosterType::MaxPower:
      return "POWER";
    case BoosterType::AllBoosters:
      return "ALL";
    case BoosterType::ArchPart:
    case BoosterType::PipePart:
      break;
  }
  throw std::out_of_range("boosterType");
}

}  // namespace

bool AdsPlacement::IsRewarded(std::string_view placement) {
  static constexpr std::string_view known[] = {TripleGems,
                                               LuckySpin,
                                               SlotMachine,
                                               SavePart,
                                               GetCarBody,
                                               BonusLevelGetStartUpgrade,
                                               BonusLevelRestart,
                                               BonusLevelEnter,
                                               BonusLevelGetExtraTime,
                                               DailyMissionsSkip,
                                               PiggyBank,
                                               InfinityFuelTimePopup,
                                               CollectLeftCubes,
                                               CharacterShopRandomItem,
                                               FinalScreenIncreaseReward};
  return std::find(std::begin(known), std::end(known), placement) != std::end(known);
}

std::string AdsPlacement::InLevelBooster(BoosterType type, bool isContinue) {
  return std::string(BoosterName(type)) + (isContinue ? "_BOOST_EXTEND" : "_BOOST_START");
}
