#include "game/level/boosters/BoosterGetScreen.h"

#include <fmt/format.h>

#include "engine/base/EnumNames.h"
#include "engine/base/RuntimeUtils.h"
#include "engine/ui/UiSystem.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/services/AdsManager.h"
#include "game/basics/services/AdsPlacement.h"
#include "game/basics/services/RemoteConfig.h"
#include "game/basics/ui/Popup.h"
#include "game/level/boosters/BoostersInfo.h"
#include "game/level/ground/BoostersSettings.h"

namespace {

class BoostersGetScreenEventControllerImpl final : public Popup<BoostersGetScreenEventController>,
                                                   public Initializable {
 public:
  BoostersGetScreenEventControllerImpl(BoostersGetScreenReferenceHolder& parts, BoostersInfo& info,
                                       BoostersSettings& settings, RemoteConfig& config, ILocalizedGame& texts,
                                       PelloramAdsManager& ads, UiSystem& ui)
      : Popup(parts),
        parts_(parts),
        info_(info),
        settings_(settings),
        config_(config),
        texts_(texts),
        ads_(ads),
        ui_(ui) {}

  void Initialize() override {
    parts_.content->SetSize(parts_.content->size + glm::vec2(0, ads_.BannerHeight() / ui_.Scale()));
    subscriptions_.On(parts_.getButton->OnGranted, this, &BoostersGetScreenEventControllerImpl::Grant);
  }

  void Offer(BoosterType type, ButtonState state) override {
    type_ = type;
    state_ = state;
    ShowInTurn();
  }

 private:
  void OnShow() override {
    const bool isFree = state_ == ButtonState::Free, isForGood = state_ == ButtonState::IAP;
    parts_.boosterNameText->SetText(info_.GetNameByType(type_));
    parts_.iconImage->SetSprite(info_.GetIconByType(type_, false));
    parts_.stage->SetColour(Mix(settings_.Find(type_).colour, {1, 1, 1, 1}, 0.5f));
    parts_.timeText->SetText(
        TimeText(isFree ? config_.BoosterFreeSecondsAmount() : config_.BoosterStartSecondsAmount()));
    parts_.timeText->Object().Parent()->SetActive(!isForGood);
    parts_.getButton->Object().SetActive(!isForGood);
    parts_.buyButton->Object().SetActive(isForGood);
    parts_.closeButton->SetActive(!isFree);
    if (isForGood) {
      parts_.buyButton->Sell(Price::Money(ProductOf(type_), IAPProductCartType::BoosterPopUp),
                             [this] { Grant(Currency::Money); });
    } else {
      parts_.getButton->SetPlacement(AdsPlacement::InLevelBooster(type_, false));
      parts_.getButton->SetFree(isFree);
    }
  }
  static IAPProduct ProductOf(BoosterType type) {
    if (type == BoosterType::MaxUpgrade) return IAPProduct::BoosterMaxUpgrade;
    if (type == BoosterType::MaxBlade) return IAPProduct::BoosterBlade;
    RuntimeUtils::LogAndCrash(fmt::format("Booster with type {} not found", EnumName(type)));
  }

  void Grant(Currency paid) {
    if (!IsOpen()) return;
    Hide();
    OnGranted.Raise(type_, paid);
  }
  void OnHide() override { OnHiddenWindow.Raise(); }

  std::string TimeText(int seconds) const {
    return seconds < 60 ? WithValues(texts_.AsteriskSeconds(), std::to_string(seconds))
                        : WithValues(texts_.AsteriskMinShort(), std::to_string(seconds / 60));
  }

  BoostersGetScreenReferenceHolder& parts_;
  BoostersInfo& info_;
  BoostersSettings& settings_;
  RemoteConfig& config_;
  ILocalizedGame& texts_;
  PelloramAdsManager& ads_;
  UiSystem& ui_;
  BoosterType type_{};
  ButtonState state_ = ButtonState::Free;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoostersGetScreenEventController(Container& container) {
  container.Single<BoostersGetScreenEventControllerImpl>().As<BoostersGetScreenEventController, Screen>();
}
