#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/basics/core/BoosterType.h"
#include "game/basics/payment/PriceButton.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/Screen.h"

class BoostersGetScreenReferenceHolder final : public Component {
 public:
  Ref<Rect> content;  // grows by the height of an advertising banner
  Ref<Panel> stage;
  Ref<Image> iconImage;
  Ref<Label> boosterNameText, timeText;
  Ref<TicketsButton> getButton;
  Ref<PriceButton> buyButton;
  Ref<SceneObject> closeButton;
  FIELDS(content, stage, iconImage, boosterNameText, timeText, getButton, buyButton, closeButton)
};

/// How the booster can be had: for nothing, for a ticket or an ad, or for good in the store.
enum class ButtonState { Free = 0, Reward = 1, IAP = 2 };

/// Offers the booster over which the vehicle has driven. A gift can't be refused.
class BoostersGetScreenEventController : public Screen {
 public:
  Event<BoosterType, Currency> OnGranted;  // paid, or free: the popup goes already. For money it is for good
  Event<> OnHiddenWindow;                  // it begins to go, whatever came of it
  /// As soon as no other screen is open. The store has only the best blades and the best of all.
  virtual void Offer(BoosterType type, ButtonState state) = 0;
};
void BindBoostersGetScreenEventController(Container& container);
