#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/basics/core/BoosterType.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/Screen.h"

class BoostersGetScreenReferenceHolder final : public Component {
 public:
  Ref<Panel> stage;
  Ref<Image> iconImage;
  Ref<Label> boosterNameText, timeText;
  Ref<TicketsButton> getButton;
  Ref<SceneObject> closeButton;
  FIELDS(stage, iconImage, boosterNameText, timeText, getButton, closeButton)
};

/// Offers the booster over which the vehicle has driven: the first one of a kind for nothing, later ones for a ticket
/// or an ad. A gift can't be refused.
class BoostersGetScreenEventController : public Screen {
 public:
  Event<Currency> OnGranted;  // paid, or free: the popup goes already
  Event<> OnHiddenWindow;     // it begins to go, whatever came of it
  virtual void Offer(BoosterType type, bool isFree) = 0;
};
void BindBoostersGetScreenEventController(Container& container);
