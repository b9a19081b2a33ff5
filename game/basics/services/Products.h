#pragma once
#include <vector>

#include "engine/content/Content.h"
#include "game/basics/core/BoosterType.h"
#include "game/basics/localization/SceneTexts.h"
#include "game/basics/services/IAPProduct.h"

/// One line of tables/products.txt.
struct ProductRow {
  IAPProduct product{};
  std::string id;
  bool lasts = false;
  int cents = 0;
  bool noAds = false;
  std::string boosters;  // "MaxBlade,Drone", "All", or "-"
  bool endsPacing = false;
  TextKey title;
  FIELDS(product, id, lasts, cents, noAds, boosters, endsPacing, title)
  RULES(cents > 0, BoostersCanBeOwned())

  bool Gives(BoosterType booster) const;
  bool BoostersCanBeOwned() const;
};

class Products {
 public:
  /// Throws ContentError when one that the game knows has no line.
  explicit Products(Content& content);
  Products(const Products&) = delete;

  const std::vector<ProductRow>& All() const { return rows_; }
  /// Throws std::out_of_range for one that nobody can buy.
  const ProductRow& Find(IAPProduct product) const;

 private:
  std::vector<ProductRow> rows_;
};
