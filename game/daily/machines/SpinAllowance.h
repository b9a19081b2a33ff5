#pragma once
#include "game/basics/core/Properties.h"

/// The turns of a game of chance: four a day, of which the first is free. A turn belongs to the day on which it was
/// offered, also when it is taken after midnight.
class SpinAllowance {
 public:
  static constexpr int MaxSpins = 4;
  static constexpr PropertyRange Today{0, MaxSpins}, Ever{0, 999'999};  // further ones would take a lifetime

  /// Where one machine keeps its numbers.
  struct Record {
    Properties::Day& lastDay;      // with a spin
    Properties::Moment& lastSpin;  // for whoever looks into a saved game
    Properties::Int& left;         // today
    Properties::Int& spins;        // ever
    Properties::Int& paidSpins;    // of these
  };
  SpinAllowance(Record record, Clock& clock) : record_(record), clock_(clock) { Offer(); }

  /// The next turn is one of today's.
  void Offer() {
    offered_ = clock_.Now();
    isNewDay_ = record_.lastDay.IsOver();
    if (isNewDay_ && SpinsLeft() < MaxSpins) record_.left.Set(MaxSpins);
  }
  /// It is free.
  bool IsNewDay() const { return isNewDay_; }
  int SpinsLeft() const { return record_.left(); }
  bool HasEverSpun() const { return record_.spins() > 0; }
  /// One is taken.
  void SetSpin() {
    record_.left.Set(SpinsLeft() - 1);
    record_.spins.Set(record_.spins() + 1);
    if (!std::exchange(isNewDay_, false)) record_.paidSpins.Set(record_.paidSpins() + 1);
    if (offered_.Date() == clock_.Now().Date()) record_.lastDay.SetToday();
    record_.lastSpin.SetNow();
  }

 private:
  Record record_;
  Clock& clock_;
  DateTime offered_;
  bool isNewDay_ = false;
};
