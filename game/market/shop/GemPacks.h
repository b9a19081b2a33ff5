#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/view/Assets.h"
#include "game/basics/payment/PriceButton.h"

/// The gems that the store sells: settings/gemPacks.xml.
struct GemsIAPSettings {
  struct Pack {
    IAPProduct product{};
    int count = 1;
    SpriteName icon;
    FIELDS(product, count, icon)
    RULES(count > 0)
  };
  std::vector<Pack> packs;
  FIELDS(packs)
  /// Throws std::out_of_range for what is no pack.
  const Pack& Find(IAPProduct product) const;
};

/// A cell with something to buy.
class ProductHolder final : public Component {
 public:
  Ref<Image> icon;
  Ref<Label> count;
  Ref<PriceButton> buttonBuy;
  FIELDS(icon, count, buttonBuy)
};

/// Sells packs of gems, in whichever screen.
class GemPacks {
 public:
  virtual ~GemPacks() = default;
  /// The cell shows the pack and sells it: the gems fly out of it.
  virtual void Sell(ProductHolder& cell, IAPProduct pack) = 0;
};
void BindGemPacks(Container& container);
