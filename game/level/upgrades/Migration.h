#pragma once
#include "engine/compose/Container.h"

/// Marks a new player's save, which needs no migration.
class EconomyVersionController {
 public:
  virtual ~EconomyVersionController() = default;
};
void BindEconomyVersionController(Container& container);

/// Gives all lines the levels of a player who has come to the current level by playing.
class MigrationOnNewEconomy {
 public:
  virtual ~MigrationOnNewEconomy() = default;
  virtual void SetNeedUpgradeForLevel() = 0;
};
void BindMigrationOnNewEconomy(Container& container);
