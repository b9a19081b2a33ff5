#include "game/market/ads/AdCard.h"

void AdCard::Begin(float seconds, bool isRewarded) {
  seconds_ = left_ = seconds;
  isRewarded_ = isRewarded;
  ShowWarning(false);
}

void AdCard::OnWake() {
  subscriptions_.On(closeButton->OnClick, [this] { isRewarded_ ? ShowWarning(true) : End(false); });
  subscriptions_.On(stayButton->OnClick, [this] { ShowWarning(false); });
  subscriptions_.On(leaveButton->OnClick, [this] { End(false); });
}

void AdCard::OnUpdate() {
  if (left_ <= 0 || warning->IsActive()) return;
  left_ -= clock_.UnscaledDeltaTime();
  ring->SetAmount(std::max(0.f, left_ / seconds_));
  secondsText->SetText(std::to_string(std::max(0, static_cast<int>(std::ceil(left_)))));
  if (left_ <= 0) End(true);
}

void AdCard::ShowWarning(bool shown) {
  warning->SetActive(shown);
  reward->SetActive(isRewarded_ && !shown);
  closeButton->Object().SetActive(!shown);
}

void AdCard::End(bool watched) {
  left_ = 0;
  OnEnded.Raise(watched);
}
