#include "game/level/boosters/BoosterGetScreen.h"

#include "game/basics/core/RemoteConfig.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/services/AdsPlacement.h"
#include "game/basics/ui/Popup.h"
#include "game/level/boosters/BoostersInfo.h"
#include "game/level/boosters/BoostersSettings.h"

namespace {

class BoostersGetScreenEventControllerImpl final : public Popup<BoostersGetScreenEventController>,
                                                   public Initializable {
 public:
  BoostersGetScreenEventControllerImpl(BoostersGetScreenReferenceHolder& parts, BoostersInfo& info,
                                       BoostersSettings& settings, RemoteConfig& config, ILocalizedGame& texts)
      : Popup(parts), parts_(parts), info_(info), settings_(settings), config_(config), texts_(texts) {}

  void Initialize() override {
    subscriptions_.On(parts_.getButton->OnGranted, [this](Currency paid) {
      if (!IsOpen()) return;
      Hide();
      OnGranted.Raise(paid);
    });
  }

  void Offer(BoosterType type, bool isFree) override {
    parts_.boosterNameText->SetText(info_.GetNameByType(type));
    parts_.iconImage->SetSprite(info_.GetIconByType(type));
    parts_.stage->SetColour(Mix(settings_.Find(type).colour, {1, 1, 1, 1}, 0.5f));
    parts_.timeText->SetText(
        TimeText(isFree ? config_.BoosterFreeSecondsAmount() : config_.BoosterStartSecondsAmount()));
    parts_.getButton->SetPlacement(AdsPlacement::InLevelBooster(type, false));
    parts_.getButton->SetFree(isFree);
    parts_.closeButton->SetActive(!isFree);
    Show();
  }

 private:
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
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoostersGetScreenEventController(Container& container) {
  container.Single<BoostersGetScreenEventControllerImpl>().As<BoostersGetScreenEventController, Screen>();
}
