#pragma once
#include <span>

#include "game/wardrobe/carshop/CarShopProductController.h"

/// What the shop of bodies needs of the garage around it.
class CarShopStage {
 public:
  virtual ~CarShopStage() = default;
  /// The row in which bodies of a kind stand.
  virtual SceneObject& BodiesParent(CarPartCostType costType) = 0;
  /// On the turntable. `scale`: it shrinks and swells, `particles`: it is new.
  virtual void ShowBody(int index, bool scale, bool particles) = 0;
};

/// The bodies in the open garage, each with what can be done with it: tried on, paid for, worn.
class CarShopCells {
 public:
  virtual ~CarShopCells() = default;
  virtual bool IsOpen() const = 0;
  virtual void Open(CarShopStage& stage) = 0;
  /// With the body in use back on the turntable.
  virtual void Close() = 0;
  virtual void ResetTryBody() = 0;

  /// Null while the garage is closed, and for bodies that are hidden.
  virtual CarShopProductController* Find(int index) const = 0;
  /// As the record has them now.
  virtual void Refresh() = 0;
  /// The last one of these, which have just become the player's, takes the turntable.
  virtual void ShowNew(std::span<const int> indexes) = 0;
};
void BindCarShopCells(Container& container);
