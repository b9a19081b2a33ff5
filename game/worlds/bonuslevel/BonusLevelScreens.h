#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/basics/payment/TicketsButton.h"

class BonusLevelTimeEndedReferenceHolder final : public Component {
 public:
  Ref<Button> noThanksButton;
  Ref<TicketsButton> addTimeButton;
  Ref<Label> getTimeButtonText;  // "* SEC"
  FIELDS(noThanksButton, addTimeButton, getTimeButtonText)
};

/// Sells more time whenever it has run out.
void BindBonusLevelTimeEndedScreen(Container& container);

class BonusLevelExitPopupReferenceHolder final : public Component {
 public:
  Ref<Button> continueButton, leaveButton;
  FIELDS(continueButton, leaveButton)
};

/// Asks before the player leaves early.
void BindBonusLevelExitScreen(Container& container);
