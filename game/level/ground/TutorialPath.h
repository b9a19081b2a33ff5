#pragma once
#include <compare>

#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/scene/SceneObject.h"

/// Where the guide line can lead. The value is the priority: the lowest one comes first.
enum class DestinationPriority {
  None = 0,
  Missions = 10,
  Garage = 15,
  FuelStation = 19,
  Sell = 20,
  Upgrade = 22,
  Map = 25,
  Coins = 27,
};

/// The island's places of the guide line.
class PathIndicatorSettings final : public Component {
 public:
  Ref<SceneObject> garage, map, missions, sellBuilding, coinsHeap, upgradeBuilding, fuelStation;
  Ref<SceneObject> bridge, bridgeEnd;  // on the island's side and on the field's: between them the line keeps to it
  FIELDS(garage, map, missions, sellBuilding, coinsHeap, upgradeBuilding, fuelStation, bridge, bridgeEnd)
};

/// A fixed destination, or a place of the caller's own with the priority that it gives.
struct TutorialPathPoint {
  int Priority = 0;
  ::DestinationPriority DestinationPriority = ::DestinationPriority::None;
  glm::vec3 Position{0};
  friend std::weak_ordering operator<=>(const TutorialPathPoint& a, const TutorialPathPoint& b) {
    return std::pair(a.Priority, a.DestinationPriority) <=> std::pair(b.Priority, b.DestinationPriority);
  }
};

/// A line on the ground from the vehicle to what it needs most, until it has been there.
class TutorialPathController {
 public:
  virtual ~TutorialPathController() = default;
  virtual void PathTo(DestinationPriority destination) = 0;
  void PathToCoins() { PathTo(DestinationPriority::Coins); }
  void PathToSell() { PathTo(DestinationPriority::Sell); }
  void PathToUpgrade() { PathTo(DestinationPriority::Upgrade); }
  void PathToMap() { PathTo(DestinationPriority::Map); }
  void PathToGarage() { PathTo(DestinationPriority::Garage); }
  void PathToFuelStation() { PathTo(DestinationPriority::FuelStation); }
  virtual void RemovePathTo(DestinationPriority destination) = 0;
  /// Two points with one priority count as one.
  virtual void PathToDestination(const TutorialPathPoint& point) = 0;
  virtual void RemoveDestinationPathPoint(const TutorialPathPoint& point) = 0;
};
void BindTutorialPathController(Container& container);
