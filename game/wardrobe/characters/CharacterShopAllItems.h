#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/wardrobe/characters/CharacterShopData.h"

/// What the player owns of the character shop, and what the figure wears.
class CharacterShopAllItems {
 public:
  virtual ~CharacterShopAllItems() = default;
  /// Items of one collection, by their numbers.
  virtual std::vector<CharacterShopItemData*> AllItems(CharacterShopPanelMode mode) = 0;
  virtual const ::CharacterModelData& CharacterModelData() const = 0;

  /// The figure wears it from now on, here and wherever it sits.
  virtual void SetActiveSkin(CharacterShopPanelMode mode, const std::string& id) = 0;
  /// The player looks at an outfit without taking it.
  virtual void SetLookedAt(const std::string& vipId) = 0;
  Event<> OnWornChanged;
  virtual void Save() = 0;
};
void BindCharacterShopAllItems(Container& container);
