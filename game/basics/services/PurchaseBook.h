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

  /// Gives the order's name. Only some are kept that nobody pays.
  std::string Add(IAPProduct product, IAPProductCartType soldAt, Goods goods, DateTime now);
  Order* Find(std::string_view name);
  /// The store has said no. It may think better of it, but this one is forgotten before all that wait for an answer.
  void Refuse(std::string_view name);
  /// A forgotten one is paid after all. Of each product the last that was forgotten stands for all before it. Null when
  /// there is none.
  Order* Recall(std::string_view name);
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
  static void Read(const nlohmann::json& list, std::vector<Order>& orders);

  KeyValueStore& store_;
  std::vector<Order> orders_;     // the first is forgotten first
  std::vector<Order> forgotten_;  // one of each product
};
