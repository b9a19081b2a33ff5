#pragma once
#include <span>

#include "game/wardrobe/carshop/CarShopCells.h"

/// The way in which the garage, rewards and offers give bodies to the player, and in which the garage opens.
class CarShopScreenEventController {
 public:
  virtual ~CarShopScreenEventController() = default;

  /// The garage opens. Its cells are there until it closes.
  virtual void Show(CarShopStage& stage) = 0;
  /// The vehicle takes the body that was chosen.
  virtual void Hide() = 0;
  /// The body in use is back on the turntable.
  virtual void ResetTryBody() = 0;

  /// Null while the garage is closed, and for bodies that are hidden.
  virtual CarShopProductController* Find(int index) const = 0;
  /// Of the body in use.
  virtual CarShopProductController* SelectedProduct() const = 0;
  /// Of the one that the garage's guide gives away.
  virtual CarShopProductController* TutorialBody() const = 0;

  virtual bool IsBought(int index) const = 0;
  /// Gives bodies to the player, who drives the last one from now on.
  virtual void SetProductPurchased(std::span<const int> indexes) = 0;
  void SetProductPurchased(int index) { SetProductPurchased(std::span(&index, 1)); }
  /// Nothing is left that can be bought.
  Event<> OnLastNotVipBodyIsPurchasedEvent;

  /// Bodies to give away next; 0 when there is none left.
  virtual int GetLastIndexNoPurchasedBody() const = 0;
  virtual int GetLastIndexNoPurchasedCommonBody(std::span<const int> except = {}) const = 0;
  virtual void SetExclusiveProductVisible(int index) = 0;
};
/// Also gives bodies that were paid for.
void BindCarShopScreenEventController(Container& container);
