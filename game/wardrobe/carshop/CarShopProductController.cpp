#include "game/wardrobe/carshop/CarShopProductController.h"

#include "engine/base/EnumNames.h"
#include "engine/scene/ObjectTweens.h"
#include "game/basics/ui/Confetti.h"

void CarShopProductController::OnWake() {
  subscriptions_.On(productButton->OnClick, [this] { OnTryClickedEvent.Raise(); });
  subscriptions_.On(selectButton->OnClick, [this] { OnSelectClickedEvent.Raise(); });
}

void CarShopProductController::SetState(ProductState state, bool getForReward) {
  const bool isSold = state == ProductState::ForSale && costType != CarPartCostType::Exclusive;
  const bool isLocked = state == ProductState::ForSale && !isSold;
  selectButton->Object().SetActive(state == ProductState::Bought);
  selectedPanel->SetActive(state == ProductState::Active);
  buyButton->Object().SetActive(isSold && !getForReward);
  rewardButton->Object().SetActive(isSold && getForReward);
  lock->SetActive(isLocked);
  lockedText->Object().SetActive(isLocked);
  Paint();
}

void CarShopProductController::Select(bool selected) {
  isSelected_ = selected;
  Paint();
}

void CarShopProductController::Paint() {
  const std::string kind(EnumName(costType));
  const bool isLocked = lock->IsActive();
  Object().Get<Panel>()->SetStyle(isSelected_ ? "garageCell" + kind : "garageCell");
  tile->SetStyle((isLocked ? "tileLocked" : "tile" + kind) + (isSelected_ ? "Selected" : ""));
}

void CarShopProductController::BuyAnimation() {
  Confetti::BurstRound(tile->Object(), content_, tweens_);
  tweens_.Start(Tween::Sequence()
                    .Append(ScaleTo(Object(), glm::vec3(0.75f), 0.2f))
                    .Append(ScaleTo(Object(), glm::vec3(1.1f), 0.1f))
                    .Append(ScaleTo(Object(), glm::vec3(1), 0.1f)));
}
