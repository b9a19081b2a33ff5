#pragma once
#include "engine/ui/Controls.h"
#include "game/basics/payment/Payment.h"
#include "game/basics/payment/SellingFace.h"

namespace Kit {

/// Gives something for a rewarded ad. Grey while there is none, or while its screen is busy.
class AdButton {
 public:
  /// `ready` and `missing`: what it shows while there is an ad, and while there is none.
  AdButton(Payment& payment, const char* placement, Button& button, std::function<void()> grant,
           SceneObject* ready = nullptr, SceneObject* missing = nullptr)
      : payment_(payment), price_(Price::Ad(placement)), button_(button), ready_(ready), missing_(missing) {
    subscriptions_.On(button.OnClick, [this, grant = std::move(grant)] { payment_.Pay(price_, grant); });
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
  void Show() {
    const bool hasAd = isOnline_ && payment_.CanPay(price_);
    button_.SetInteractable(hasAd && !isLocked_);
    face_.Show(*button_.Object().Get<Panel>(), hasAd);
    if (ready_) ready_->SetActive(hasAd);
    if (missing_) missing_->SetActive(!hasAd);
  }

  Payment& payment_;
  Price price_;
  Button& button_;
  SceneObject *ready_, *missing_;
  SellingFace face_;
  bool isLocked_ = false;
  bool isOnline_ = true;
  Subscriptions subscriptions_;
};

}  // namespace Kit
