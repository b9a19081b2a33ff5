#pragma once
#include "engine/ui/Controls.h"
#include "engine/ui/ModelView.h"
#include "game/basics/payment/PriceButton.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/level/ground/CarLook.h"

enum class ProductState { Bought, Active, ForSale };

/// A cell of the garage: a vehicle or a part of it as a model, and below it what can be done with that. Its look
/// follows from how the thing is got. Template: garage/cell.
class CarShopProductController final : public Component {
 public:
  CarShopProductController(Content& content, Tweens& tweens) : content_(content), tweens_(tweens) {}

  Ref<Panel> tile;
  Ref<ModelView> view;
  Ref<CarLook> model;
  Ref<SceneObject> lock, selectedPanel;
  Ref<Label> lockedText;
  Ref<Button> productButton, selectButton;
  Ref<PriceButton> buyButton;
  Ref<TicketsButton> rewardButton;
  CarPartCostType costType = CarPartCostType::Standard;
  FIELDS(tile, view, model, lock, selectedPanel, lockedText, productButton, selectButton, buyButton, rewardButton,
         costType)

  Event<> OnTryClickedEvent;     // the picture was pressed
  Event<> OnSelectClickedEvent;  // an owned one shall be worn

  /// `getForReward`: an ad or a ticket in place of its price.
  void SetState(ProductState state, bool getForReward = false);
  /// Whether it is what the vehicle on the turntable shows.
  void Select(bool selected);
  /// It has just been got.
  void BuyAnimation();

  void OnWake() override;

 private:
  void Paint();

  Content& content_;
  Tweens& tweens_;
  bool isSelected_ = false;
  Subscriptions subscriptions_;
};
