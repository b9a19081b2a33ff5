#pragma once
#include <string>
#include <vector>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// The ways in which the vehicle and its helpers get better. The names go to analytics.
enum class UpgradeType {
  Engine = 0,
  Blade = 1,
  FuelTank = 2,
  Wheels = 3,
  Trunk = 4,
  Exhaust = 5,
  MagnetRadius = 6,
  DroneSpeed = 7,
  Transmission = 8,
};

/// Players read speed, power and fuel ten times as large as they count: 8.5 units a second are a speed of 85.
inline constexpr float ShownScale = 10;

enum class InfluenceType { Consumption = 0, Speed = 1, Power = 2 };
/// The direction of a change and whether it helps the player.
enum class InfluenceGrossType { UpGood = 0, DownGood = 1, UpBad = 2, DownBad = 3 };

/// What one more level of a line changes in one stat of the vehicle.
struct UpgradeScreenInfluence {
  InfluenceType type = InfluenceType::Consumption;
  InfluenceGrossType grossType = InfluenceGrossType::UpGood;
  float value = 0;
};

/// One upgrade line: a level from 0 that is saved the moment it changes. Paying is the caller's business: ask
/// CheckFullUpgrade and CheckAvailableForUpgrade, take NextUpgradePrice before Upgrade.
class UpgradeController {
 public:
  virtual ~UpgradeController() = default;

  /// The level has been raised, and the vehicle shows it.
  Event<> OnUpgrade;

  virtual UpgradeType Type() const = 0;
  virtual int Level() const = 0;
  virtual void SetLevel(int level) = 0;
  /// The highest level, or 0 when there is none.
  virtual int MaxUpgradeLevel() const = 0;

  virtual void Upgrade() = 0;
  /// Whether the next level may be bought now; if not, `blockReason` is the text for the player.
  virtual bool CheckAvailableForUpgrade(std::string& blockReason) const = 0;
  /// Levels that can still be bought; of a line without an end more than anyone will.
  virtual int UpgradesLeft() const = 0;
  bool CheckFullUpgrade() const { return UpgradesLeft() == 0; }
  /// Its booster is owned for good: nothing is left to sell. Blade, wheels and trunk have their best level from now on;
  /// what the player had bought still counts for what they cost in fuel and speed.
  virtual void OwnForGood() = 0;
  /// While a booster lends its best level the vehicle has that one. The line's own level stays what is bought.
  virtual void SetLent(bool isLent) = 0;

  float NextUpgradePrice() const { return GetUpgradePriceByLevel(Level() + 2); }
  virtual float GetUpgradePriceByLevel(int level) const = 0;
  /// The line's value at a level, as the upgrade screen shows it.
  virtual float ValueAt(int level) const = 0;
  /// As the vehicle has it now.
  virtual float UpgradeValue() const = 0;
  float NextUpgradeValue() const { return ValueAt(Level() + 1); }
  virtual std::vector<UpgradeScreenInfluence> GetInfluences() const = 0;

  /// What the line adds to the vehicle's speed, power and consumption.
  virtual float Speed() const = 0;
  virtual float Power() const = 0;
  virtual float Consumption() const = 0;
};

/// All lines. They are listed in the order in which their effects are summed.
class AllUpgradesHolder {
 public:
  virtual ~AllUpgradesHolder() = default;
  virtual const std::vector<UpgradeController*>& UpgradeControllers() const = 0;
  virtual UpgradeController& Get(UpgradeType type) const = 0;
  /// What the next `upgradeCount` upgrades of every available line cost together.
  virtual float CalculateAllUpgradesIncomeOnLevel(int upgradeCount) const = 0;
  /// Throws std::runtime_error when no line can be bought.
  virtual float CalculateMostExpensiveUpgrade() const = 0;
};
void BindUpgradeLines(Container& container);
void BindAllUpgradesHolder(Container& container);

/// The vehicle's stats from all its lines.
class UpgradeResultController {
 public:
  virtual ~UpgradeResultController() = default;
  virtual float ResultSpeed() const = 0;        // units a second
  virtual float ResultPower() const = 0;        // compared with that of a cube
  virtual float ResultConsumption() const = 0;  // fuel for a second of cutting
};
void BindUpgradeResultController(Container& container);

/// New players need no fuel on their first levels.
class FTUEUpgradeInfo {
 public:
  virtual ~FTUEUpgradeInfo() = default;
  virtual int InfiniteFuelLevelDuration() const = 0;  // levels
  virtual bool IsInfiniteFuel() const = 0;
};
void BindFTUEUpgradeInfo(Container& container);
