#pragma once
#include <span>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/wardrobe/carshop/CarShopBodyData.h"

/// Which bodies the player has, for this and all later scenes. Bodies are known by their place in CarPartSettings.
class CarShopBodyDatabase {
 public:
  virtual ~CarShopBodyDatabase() = default;
  /// Changed in place, then saved.
  virtual CarShopBodyData& Data() = 0;
  CarShopBodyInfo& At(int index) { return Data().carShopBodyInfos.at(static_cast<std::size_t>(index)); }
  virtual void SaveData() = 0;

  /// Bodies belong to the player from now on, who drives the last one. Saved with it.
  virtual void Acquire(std::span<const int> indexes) = 0;
  /// For each of them, when all are the player's.
  Event<int> OnAcquired;
  /// The body that the player drives from now on, and after a restart.
  virtual void Wear(int index) = 0;

  /// What is left can't be bought.
  virtual bool AllStandardAndVipBodiesIsBought() const = 0;

  /// Once in 24 hours a standard body can be had for an ad or a ticket.
  virtual bool CanGetBodyForReward() const = 0;
  virtual void UpdateLastTimeGetBodyForReward() = 0;

  /// The one that the garage's guide gives away.
  static constexpr int TutorialBodyIndex = 2;
  CarShopBodyInfo& TutorialBody() { return At(TutorialBodyIndex); }
  bool TutorialBodyBought() { return TutorialBody().isBought; }
  /// It costs nothing from now on and stands among the VIP bodies. Every start says so again: it needs no saving.
  virtual void SetFreeBody() = 0;
};
void BindCarShopBodyDatabase(Container& container);
