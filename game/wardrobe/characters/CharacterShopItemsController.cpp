#include "game/wardrobe/characters/CharacterShopItemsController.h"

#include <fmt/format.h>

#include <algorithm>

#include "engine/base/Random.h"
#include "game/basics/services/IAP.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/wardrobe/characters/CharacterShopAllItems.h"
#include "game/wardrobe/characters/CharacterShopUnlockRandomPrice.h"

namespace {

using Mode = CharacterShopPanelMode;

constexpr std::size_t EnoughToBeChoosy = 3;  // locked items: seasonal ones then wait for their season

class CharacterShopItemsControllerImpl final : public CharacterShopItemsController, public GoodsGiver {
 public:
  CharacterShopItemsControllerImpl(CharacterShopAllItems& items, CharacterShopUnlockRandomPriceController& prices,
                                   IAP& store, Random& random, PelloramAnalytics& analytics)
      : items_(items), prices_(prices), store_(store), random_(random), analytics_(analytics) {}

  void ChooseSkin(Mode mode, const std::string& id) override {
    items_.SetActiveSkin(mode, id);
    items_.Save();
  }

  void UnlockItem(const std::string& itemId, Mode mode, bool needSave) override {
    CharacterShopItemData* item = Find(mode, itemId);
    if (!item) return;
    item->available = true;
    mode == Mode::Vip ? items_.SetLookedAt(itemId) : items_.SetActiveSkin(mode, itemId);
    if (needSave) items_.Save();
  }

  void Give(Goods& goods) override {
    for (const Good& good : TakeOut(goods, Good::Kind::Figure)) {
      for (const auto& collection : CharacterShopCollections) UnlockItem(good.name, collection.mode, true);
      OnGiven.Raise();
    }
  }

  bool IsComplete(Mode mode) const override { return Locked(mode).empty(); }

  void PaidForRandom(Mode mode, Currency paid) override {
    if (IsComplete(mode)) return;
    if (paid == Currency::Gems) {
      analytics_.Log(GameEvents::CharacterShopItemPurchased, mode, "gems", std::to_string(prices_.GetGemsPrice(mode)));
    } else if (paid == Currency::Nothing) {
      prices_.SetFreeButtonPressed();
    } else {
      const int needed = prices_.GetNecessaryRewardCount(mode);
      if (!prices_.RewardShown(mode)) return;
      if (paid == Currency::Ad) {
        analytics_.Log(GameEvents::CharacterShopItemPurchased, mode, "rewardedAd",
                       fmt::format("rewardedAd({})", needed));
      }
    }
    prices_.PurchaseForGemsMade(mode);
    Unlock(mode, *Draw(mode));
  }

  void BuySkin(const std::string& vipId) override {
    CharacterShopItemData* item = Find(Mode::Vip, vipId);
    if (!item) return;
    const auto price = store_.FindPrice(IAPProduct::CharacterShopVipModel);
    analytics_.Log(GameEvents::CharacterShopItemPurchased, Mode::Vip, "IAP", price ? price->text : std::string());
    Unlock(Mode::Vip, *item);
  }

 private:
  CharacterShopItemData* Find(Mode mode, const std::string& id) const {
    const auto all = items_.AllItems(mode);
    const auto found = std::ranges::find(all, id, &CharacterShopItemData::id);
    return found == all.end() ? nullptr : *found;
  }
  std::vector<CharacterShopItemData*> Locked(Mode mode) const {
    auto locked = items_.AllItems(mode);
    std::erase_if(locked, [](const auto* item) { return item->available; });
    return locked;
  }
  CharacterShopItemData* Draw(Mode mode) {
    auto locked = Locked(mode);
    if (locked.size() >= EnoughToBeChoosy)
      std::erase_if(locked, [](const auto* item) { return IsNewYearItem(item->id); });
    return locked[static_cast<std::size_t>(random_.Range(0, static_cast<int>(locked.size())))];
  }
  void Unlock(Mode mode, CharacterShopItemData& item) {
    item.available = true;
    items_.SetActiveSkin(mode, item.id);
    items_.Save();
    OnUnlocked.Raise(mode, item.id);
  }

  CharacterShopAllItems& items_;
  CharacterShopUnlockRandomPriceController& prices_;
  IAP& store_;
  Random& random_;
  PelloramAnalytics& analytics_;
};

}  // namespace

void BindCharacterShopItemsController(Container& container) {
  container.Single<CharacterShopItemsControllerImpl>().As<CharacterShopItemsController, GoodsGiver>();
}
