#pragma once
#include <string_view>

#include "engine/compose/Container.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/Screen.h"
#include "game/level/boosters/Booster.h"

class BoosterContinueScreenReferenceHolder final : public Component {
 public:
  Ref<TicketsButton> takeButton;
  Ref<Rect> progressImage;  // grows over its parent
  Ref<Image> iconImage;
  Ref<Label> continueTimeText;  // its text has a * for the minutes
  FIELDS(takeButton, progressImage, iconImage, continueTimeText)
};

/// A booster's time is up: for five seconds the player may have more of it.
class BoosterContinueScreenController : public Screen {
 public:
  Event<> OnStateChanged;
  Event<Booster&, std::string_view> OnContinueClicked;  // with the payment's name
  Event<Booster&> OnCloseClicked;
  virtual void Show(Booster& booster) = 0;
};
void BindBoosterContinueScreenController(Container& container);
