#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/ui/CounterWait.h"

/// A button that gives something for a ticket, or for watching an ad when the player has none: its icon shows which.
class OfferButton final : public Component {
 public:
  explicit OfferButton(Lazy<CounterWait> wallet) : wallet_(wallet) {}

  Ref<Button> button;
  Ref<Image> icon;
  FIELDS(button, icon)

  Event<> OnAdWanted;
  Event<> OnTicketPaid;  // the ticket is gone already: give what it was for

  void OnWake() override;
  void OnEnable() override { Show(); }

 private:
  void Show();
  void Click();
  Lazy<CounterWait> wallet_;
  Subscriptions subscriptions_;
};
