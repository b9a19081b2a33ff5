#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/Currency.h"
#include "game/wardrobe/characters/CharacterShopData.h"

/// What is drawn, bought and worn in the character shop.
class CharacterShopItemsController {
 public:
  virtual ~CharacterShopItemsController() = default;
  /// Puts on what is owned.
  virtual void ChooseSkin(CharacterShopPanelMode mode, const std::string& id) = 0;
  /// An item for whoever grants it. A basic one is put on.
  virtual void UnlockItem(const std::string& itemId, CharacterShopPanelMode mode, bool needSave) = 0;

  virtual bool IsComplete(CharacterShopPanelMode mode) const = 0;
  /// A random item has been paid, or a part of it: gems pay all, ads and tickets one view each, `Nothing` is the first
  /// draw of all.
  virtual void PaidForRandom(CharacterShopPanelMode mode, Currency paid) = 0;
  /// An outfit has been paid in the store: the figure puts it on.
  virtual void BuySkin(const std::string& vipId) = 0;

  /// It is the player's now, and worn.
  Event<CharacterShopPanelMode, const std::string&> OnUnlocked;
  Event<> OnGiven;  // something that was paid for, perhaps long ago
};
void BindCharacterShopItemsController(Container& container);
