#include "game/services/OfferButton.h"

void OfferButton::OnWake() {
  subscriptions_.On(button->OnClick, [this] { Click(); });
  subscriptions_.On(wallet_->OnTicketValueChanged, [this] { Show(); });
}

void OfferButton::Show() {
  icon->SetSprite(wallet_->CheckSpendTickets(1) ? "icons/ticket" : "icons/play-ad");
}

void OfferButton::Click() {
  if (!wallet_->CheckSpendTickets(1)) return OnAdWanted.Raise();
  wallet_->DecreaseTickets(1);
  OnTicketPaid.Raise();
}
