#pragma once
#include <optional>

#include "engine/compose/Container.h"
#include "game/basics/services/Goods.h"
#include "game/level/ground/CarParts.h"

/// Which arches and pipes are the player's. The garage keeps the record.
class OwnedCarParts {
 public:
  virtual ~OwnedCarParts() = default;
  /// The part on trial, else the chosen one.
  virtual std::optional<int> Worn(CarPartType type) const = 0;
  /// Neither owned nor lying in the level to be found.
  virtual bool CanBeGranted(CarPartType type, int index) const = 0;
  /// Owned and chosen from now on, kept at once.
  virtual void Acquire(CarPartType type, int index) = 0;
};

/// A part as it is sold.
inline Good GoodOf(CarPartType type, int index) {
  return {type == CarPartType::Arch ? Good::Kind::Arch : Good::Kind::Pipe, static_cast<double>(index), ""};
}

/// The arch and the pipe on the vehicle, one of each at most.
class CarDetailer {
 public:
  virtual ~CarDetailer() = default;
  /// What the player wears, after a look at other parts.
  virtual void ShowCurrentParts() = 0;
  /// Fits a part, or takes off what is there, while the vehicle is smallest.
  virtual void ActiveDetail(CarPartType type, std::optional<int> index) = 0;
  /// The next part to give away, `from` that one on: a standard one, else a VIP one.
  virtual std::optional<int> TryGetPartIndex(CarPartType type, int from = 0) const = 0;
  /// Gives a part to the player and puts it on.
  virtual void GetPart(CarPartType type, int index) = 0;
};
/// Also gives parts that were paid for.
void BindCarDetailer(Container& container);
