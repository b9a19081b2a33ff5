#pragma once
#include "robot/Play.h"

/// Plays a level as people do: part by part and row by row from the bridge on, home with a full trunk, sell, collect
/// the coins.
class FieldHand {
 public:
  explicit FieldHand(Play& play) : play_(play) {}

  /// Cuts and gathers from where it stopped last time, until the trunk is full or the whole field has been passed once.
  void Mow();
  /// From anywhere on the level. Comes back to the bridge.
  void Sell();
  /// Until the level has so many stars; refuels when the tank is dry.
  void EarnStars(int stars);
  /// Cuts until the tank is empty, and sells whenever the trunk is full.
  void RunDry();
  /// The tank is empty: nothing can be cut.
  bool IsDry() const;
  /// Fills the tank at the station, or watches an ad for infinite fuel. From anywhere on the level.
  void Refuel(bool watchesAd = false);
  /// Drives over the booster that fell last, and takes what it offers.
  void TakeBooster();
  /// After the third star: drives to whatever is to be built next, until the reward is offered.
  void Decorate();
  /// After the third star; for an ad or a ticket it is multiplied.
  void TakeReward(bool multiplied = false);
  /// From the island.
  void DriveToMap();
  /// Ends the level and waits for the next one. From the island.
  void TravelOn();

  /// The middles of the field's parts, the weakest material first.
  std::vector<glm::vec2> Parts() const;
  float CutWidth() const;  // of the blades, units

 private:
  /// Straight through whatever stands in the way, however slowly.
  void Plough(glm::vec2 goal);
  /// Off the field. A dry vehicle goes back over what it has cut: it gets through nothing else.
  void LeaveField();
  Play& play_;
  std::vector<glm::vec2> trail_;  // since it came onto the field
  int row_ = 0;                   // counted on from pass to pass
  std::optional<float> leftAt_;   // where the row goes on, x
};
