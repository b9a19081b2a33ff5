#pragma once
#include "game/basics/core/Properties.h"

/// The turns of a game of chance: four a day, of which the first is free. Made anew with each scene: a day that begins
/// meanwhile counts from the next scene on.
class SpinAllowance {
 public:
  static constexpr int MaxSpins = 4;

  /// Where one machine keeps its numbers.
  struct Record {
    Properties::Day& lastDay;      // with a spin
    Properties::Moment& lastSpin;  // for whoever looks into a saved game
    Properties::Int& left;         // today
    Properties::Int& spins;        // ever
    Properties::Int& paidSpins;    // of these
  };
  explicit SpinAllowance(Record record) : record_(record), isNewDay_(record.lastDay.IsOver()) {
    if (isNewDay_) record_.left.Set(MaxSpins);
  }

  /// The next spin is free.
  bool IsNewDay() const { return isNewDay_; }
  int SpinsLeft() const { return record_.left(); }
  bool HasEverSpun() const { return record_.spins() > 0; }
  /// One is taken.
  void SetSpin() {
    record_.left.Set(SpinsLeft() - 1);
    record_.spins.Set(record_.spins() + 1);
    if (!std::exchange(isNewDay_, false)) record_.paidSpins.Set(record_.paidSpins() + 1);
    record_.lastDay.SetToday();
    record_.lastSpin.SetNow();
  }

 private:
  Record record_;
  bool isNewDay_;
};
