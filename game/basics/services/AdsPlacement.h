#pragma once
#include <string>
#include <string_view>

#include "game/basics/core/BoosterType.h"

/// The places where the game shows ads, by the names under which they are known outside.
namespace AdsPlacement {

// Rewarded: for a reward that the player asks for.
inline constexpr const char* TripleGems = "TRIPLE_GEMS";
inline constexpr const char* LuckySpin = "LUCKY_SPIN";
inline constexpr const char* SlotMachine = "SLOT_MACHINE";
inline constexpr const char* SavePart = "GET_CAR_PART";
inline constexpr const char* GetCarBody = "GET_CAR_BODY";
inline constexpr const char* BonusLevelGetStartUpgrade = "BONUS_LEVEL_GET_START_UPGRADE";
inline constexpr const char* BonusLevelGetExtraTime = "BONUS_LEVEL_GET_EXTRA_TIME";
inline constexpr const char* BonusLevelRestart = "BONUS_LEVEL_RESTART";
inline constexpr const char* BonusLevelEnter = "BONUS_LEVEL_ENTER_GAME";
inline constexpr const char* DailyMissionsSkip = "DAILY_MISSION_SKIP";
inline constexpr const char* InfinityFuelTimePopup = "INFINITY_FUEL_TIME_POPUP";
inline constexpr const char* CharacterShopRandomItem = "CHARACTER_SHOP_RANDOM_ITEM";
inline constexpr const char* PiggyBank = "PIGGY_BANK";
inline constexpr const char* FinalScreenIncreaseReward = "FINAL_SCREEN_REWARD";
inline constexpr const char* CollectLeftCubes = "COLLECT_LEFT_CUBES";
/// Those above, which buttons name in content.
bool IsRewarded(std::string_view placement);
/// A booster begins, or one that has ended goes on.
std::string InLevelBooster(BoosterType type, bool isContinue);

// Rewarded too, known outside, and asked for nowhere at present.
inline constexpr const char* BladeUpgrade = "BLADE_UPGRADE";
inline constexpr const char* CarUpgrade = "CAR_UPGRADE";
inline constexpr const char* TrolleyUpgrade = "TROLLEY_UPGRADE";
inline constexpr const char* NextStage = "NEXT_STAGE";
inline constexpr const char* SellBooster = "SALES_BOOST_";  // and its minutes
inline constexpr const char* BonusLevelIncreaseReward = "BONUS_LEVEL_INCREASE_REWARD";

// Interstitials.
inline constexpr const char* InterstitialRegular = "REGULAR";
inline constexpr const char* InterstitialIdle = "IDLE";
inline constexpr const char* InterstitialDecor = "DECOR";

}  // namespace AdsPlacement
