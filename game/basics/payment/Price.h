#pragma once
#include <string>

#include "game/basics/core/Currency.h"
#include "game/basics/services/IAPProduct.h"

/// How a price in money is written. Sign: $4.99. Code: 4.99 USD; while the store is closed, the usual price as $4.99.
/// UsualWithCode: the other way round. AlwaysWithCode: 4.99 USD, open or closed.
enum class PriceForm { Sign, Code, UsualWithCode, AlwaysWithCode };

/// What something costs.
///
///   Price::Gems(25)
///   Price::Ad(AdsPlacement::GetCarBody)
///   Price::Money(IAPProduct::BigGemsPack, IAPProductCartType::QuickPopUp)
struct Price {
  Currency currency = Currency::Nothing;
  double amount = 0;      // coins, gems or tickets
  std::string placement;  // of the ad, by which it is known outside
  IAPProduct product{};   // in the store, which knows its price
  IAPProductCartType soldAt{};

  static Price Free() { return {}; }
  static Price Coins(double amount) { return {Currency::Coins, amount}; }
  static Price Gems(double amount) { return {Currency::Gems, amount}; }
  static Price Tickets(int count) { return {Currency::Tickets, static_cast<double>(count)}; }
  static Price Ad(std::string placement) { return {.currency = Currency::Ad, .placement = std::move(placement)}; }
  static Price Money(IAPProduct product, IAPProductCartType soldAt) {
    return {.currency = Currency::Money, .product = product, .soldAt = soldAt};
  }
};
