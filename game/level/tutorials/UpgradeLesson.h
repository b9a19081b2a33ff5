#pragma once
#include "engine/base/Routine.h"
#include "engine/compose/Container.h"
#include "game/level/upgrades/UpgradeScreen.h"

/// Guides the player's finger on the upgrade screen, for every tutorial that ends with an upgrade. Between Begin and
/// End the screen cannot be closed, so each step ends by itself when there is nothing left that the player could do.
class UpgradeLesson {
 public:
  virtual ~UpgradeLesson() = default;
  /// The player has opened the screen and not closed it yet.
  virtual bool IsScreenOpen() const = 0;
  virtual bool IsCanUpgrade(UpgradeType line) const = 0;

  virtual void Begin() = 0;
  virtual void End() = 0;
  /// Until the line has been upgraded so many times, or cannot be upgraded or paid any more.
  virtual Routine Upgrade(UpgradeType line, int times) = 0;
  /// Shows how to scroll to the line, then waits for one upgrade. It costs nothing when the player could not pay it. A
  /// line that is full or locked is left out.
  virtual Routine Teach(UpgradeType line) = 0;
};
void BindUpgradeLesson(Container& container);
