#pragma once
#include <cstdint>

#include "engine/base/Routine.h"
#include "engine/ui/Graphics.h"

/// The numbers stand in saved games.
enum class DailyBonusRewardType {
  Gems = 0,
  Coins = 1,
  Chest = 2,
  CarParts = 3,
  CarBody = 4,
  Booster = 5,
  Tickets = 6,
  None = 7
};
constexpr bool IsCurrency(DailyBonusRewardType type) {
  using enum DailyBonusRewardType;
  return type == Gems || type == Coins || type == Tickets;
}

/// Something that the player is given, with the tile that shows it: on a day of the calendar, on a wheel, at the end of
/// a level. It belongs to whoever made it and may go while its tile still flies.
class DailyBonusReward {
 public:
  virtual ~DailyBonusReward() = default;

  virtual DailyBonusRewardType RewardType() const = 0;
  /// How many gems, coins or tickets; the seconds of a booster; else the number of the chest, the part or the body.
  virtual std::int64_t Value() const = 0;
  /// Of gems and coins, before the tile is made; the others keep theirs.
  virtual void SetValue(std::int64_t value) = 0;

  /// It is the player's from now on, but they are still to see it: call it in the moment in which it is won and paid
  /// for. Give ends the debt; if the program is killed or the scene ends before that, the next level gives it. Of a
  /// chest, what is in it is owed until the player collects that.
  virtual void Owe() = 0;
  /// The player has it, and the next save too. Only once, whatever is called afterwards: who gives several things, or
  /// takes something for them, does it all in one moment and lets them fly later. A chest has to be shown for that.
  virtual void Give() = 0;
  /// Gives it, unless that has happened, and shows how: it flies to its counter, a chest opens. The tile stays, unseen
  /// if it was no currency.
  virtual Routine ApplyRewardWait() = 0;
  /// The same, while the caller goes on.
  virtual void Apply() = 0;

  /// The tile, 150 units wide and high, made when it is first asked for. It hangs nowhere yet: put it where it shall
  /// stand, with Keep::LocalPose, and scale it.
  virtual Rect& GetView() = 0;
  /// Amount or name on the tile.
  virtual Label& GetText() = 0;
};
