#include "game/market/shop/QuickPurchaseScreen.h"

#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/ui/GameScreen.h"
#include "game/basics/ui/Popup.h"

namespace {

class QuickPurchaseScreenEventControllerImpl final : public Popup<QuickPurchaseScreenEventController>,
                                                     public Initializable {
 public:
  QuickPurchaseScreenEventControllerImpl(QuickPurchaseScreenReferenceHolder& parts, GemPacks& packs,
                                         GameScreenEventsController& display, Payment& payment,
                                         PelloramAnalytics& analytics)
      : Popup(parts), parts_(parts), packs_(packs), display_(display), payment_(payment), analytics_(analytics) {}

  void Initialize() override {
    packs_.Sell(*parts_.bigPack, IAPProduct::BigGemsPack);
    packs_.Sell(*parts_.superPack, IAPProduct::SuperGemsPack);
    subscriptions_.On(display_.OnGetMoreCrystalButtonClicked, [this] { Show(); });
    subscriptions_.On(payment_.OnMoreGemsWanted, [this] { Show(); });
  }

 private:
  void OnShow() override { analytics_.Log(GameEvents::QuickShopCrystalPopupShown); }

  QuickPurchaseScreenReferenceHolder& parts_;
  GemPacks& packs_;
  GameScreenEventsController& display_;
  Payment& payment_;
  PelloramAnalytics& analytics_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindQuickPurchaseScreenEventController(Container& container) {
  container.Single<QuickPurchaseScreenEventControllerImpl>().As<QuickPurchaseScreenEventController, Screen>();
}
