#pragma once
#include "engine/ui/Controls.h"
#include "game/showroom/kit/Kit.h"
#include "game/showroom/products/Prizes.h"

namespace Kit {

/// settings/kitChestRoom.xml
struct ChestRoomSettings {
  // Per cent of all rooms after a player's first one in which the main prize comes with the first three chests, and
  // with the first six.
  int firstChance = 30, secondChance = 60;
  int fewestCrystals = 10, mostCrystals = 50;  // in the other chests; the most is never reached
  PrizeSettings prize;
  FIELDS(firstChance, secondChance, fewestCrystals, mostCrystals, prize)
  RULES(fewestCrystals > 0, mostCrystals > fewestCrystals)
};
/// How many chests are opened before the one with the main prize. The first room gives it for the three keys.
int DrawPrizeChest(const ChestRoomSettings& settings, bool isFirstRoom, Random& random);

/// A closed chest, and what comes out of it.
class SmallChestReferenceHolder final : public Component {
 public:
  Ref<Button> chestButton;
  Ref<SceneObject> chestObject, adsImage;
  Ref<PrizeView> panelProduct;
  Ref<Panel> chestOutLine;  // the plate below the prize
  FIELDS(chestButton, chestObject, adsImage, panelProduct, chestOutLine)
};

class ChestRoomReferenceHolder final : public Component {
 public:
  Ref<PrizeView> objectPlace;  // the main prize
  std::vector<Ref<Image>> keys;
  std::vector<Ref<SmallChestReferenceHolder>> chests;
  Ref<Button> buttonGetKeys, buttonNoThanks, buttonNext;
  Ref<SceneObject> getKeysButtonAds, getKeysButtonAdsLoading;
  Ref<SceneObject> screenPresetChestRoom, screenPresetChestRoomNoKeys, screenPresetChestRoomAllOpened;
  FIELDS(objectPlace, keys, chests, buttonGetKeys, buttonNoThanks, buttonNext, getKeysButtonAds,
         getKeysButtonAdsLoading, screenPresetChestRoom, screenPresetChestRoomNoKeys, screenPresetChestRoomAllOpened)
  RULES(keys.size() == 3, chests.size() == 9)
};

/// Three keys open three of nine chests, ads the others. One of them has the main prize, the rest gems.
void InstallChestRoom(Container& container, SceneObject& screen);

}  // namespace Kit
