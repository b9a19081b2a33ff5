#pragma once
#include "robot/FieldHand.h"

/// Plays level after level as somebody does who keeps the engine strong enough and else buys what helps most for its
/// price: shows whether the economy holds. One line a level, and their sum.
class Buyer {
 public:
  /// `watchesAds`: for infinite fuel, whenever the tank is dry.
  Buyer(Play& play, bool watchesAds) : play_(play), hand_(play), watchesAds_(watchesAds) {}
  void PlayLevels(int count);

 private:
  void PlayLevel();
  /// From the middle of the island and back, when there is something to buy.
  void Shop();
  class UpgradeController* Choose() const;
  /// How much faster it gets through a level, for a coin.
  float WorthOf(const UpgradeController& line) const;
  double Minutes() const;
  int StrongestCube() const;

  Play& play_;
  FieldHand hand_;
  bool watchesAds_;
  int bought_ = 0, refuels_ = 0;
  double minutes_ = 0;         // for all levels, until their third stars
  double offField_ = 0;        // seconds of them
  double lastPurchase_ = 0;    // minutes of game time
  double longestWithout_ = 0;  // a purchase
};
