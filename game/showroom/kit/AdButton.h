#pragma once
#include "engine/ui/Controls.h"
#include "game/basics/payment/Payment.h"
#include "game/basics/payment/SellingFace.h"
#include "game/basics/sounds/AudioHandler.h"

namespace Kit {

/// What stands on a button while its ad is there, and while there is none. With a sign for tickets it takes a ticket
/// instead, when the player has one.
struct AdSigns {
  SceneObject *ad = nullptr, *noAd = nullptr, *ticket = nullptr;
};

/// Gives something for a rewarded ad. Grey while there is none, or while its screen is busy.
class AdButton {
 public:
  AdButton(Payment& payment, AudioHandler& audio, const char* placement, Button& button, std::function<void()> grant,
           AdSigns signs = {})
      : payment_(payment), ad_(Price::Ad(placement)), button_(button), signs_(signs) {
    subscriptions_.On(button.OnClick, [this, &audio, grant = std::move(grant)] {
      audio.Clicked();
      payment_.Pay(Cost(), grant);
    });
    subscriptions_.On(payment.OnChanged, [this] { Show(); });
    Show();
  }
  AdButton(const AdButton&) = delete;

  void SetLocked(bool locked) {
    isLocked_ = locked;
    Show();
  }
  /// For a button that trusts no ad while the device is offline.
  void SetOnline(bool online) {
    isOnline_ = online;
    Show();
  }

 private:
  Price Cost() const { return signs_.ticket && payment_.CanPay(Price::Tickets(1)) ? Price::Tickets(1) : ad_; }
  void Show() {
    const Price cost = Cost();
    const bool isForTicket = cost.currency == Currency::Tickets, canPay = isOnline_ && payment_.CanPay(cost);
    button_.SetInteractable(canPay && !isLocked_);
    if (Panel* panel = button_.Object().Get<Panel>()) face_.Show(*panel, canPay);
    if (signs_.ad) signs_.ad->SetActive(!isForTicket && (canPay || !signs_.noAd));
    if (signs_.noAd) signs_.noAd->SetActive(!canPay);
    if (signs_.ticket) signs_.ticket->SetActive(isForTicket);
  }

  Payment& payment_;
  Price ad_;
  Button& button_;
  AdSigns signs_;
  SellingFace face_;
  bool isLocked_ = false;
  bool isOnline_ = true;
  Subscriptions subscriptions_;
};

}  // namespace Kit
