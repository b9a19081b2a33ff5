#pragma once
#include <set>
#include <string>
#include <vector>

#include "engine/base/DateTime.h"
#include "game/basics/core/KeyValueStore.h"
#include "game/basics/services/Goods.h"
#include "game/basics/services/IAPProduct.h"

/// What is under way between the player and the store, as the saved game keeps it.
class PurchaseBook {
 public:
  struct Order {
    std::string name;  // by which the store knows it
    IAPProduct product{};
    IAPProductCartType soldAt{};
    Goods goods;              // not yet given
    std::string transaction;  // empty until it is paid
  };

  explicit PurchaseBook(KeyValueStore& store);
  PurchaseBook(const PurchaseBook&) = delete;

  /// Gives the order's name. One that is never paid is forgotten after some others.
  std::string Add(IAPProduct product, IAPProductCartType soldAt, Goods goods, DateTime now);
  Order* Find(std::string_view name);
  std::vector<Order>& Orders() { return orders_; }
  /// All of its goods are given.
  void Close(const Order& order);

  /// Transactions whose goods are given. The store may tell of them until they are confirmed.
  std::set<std::string, std::less<>> given;
  /// Ids of products that the player owned when the store was last asked.
  std::set<std::string, std::less<>> owned;

  /// Into the saved game, with all else that is saved next.
  void Save();

 private:
  void Read(const nlohmann::json& order);

  KeyValueStore& store_;
  std::vector<Order> orders_;
};
