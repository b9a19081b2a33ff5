#include "game/basics/core/Feature.h"
#include "game/basics/payment/IAP.h"
#include "game/basics/payment/LoadingScreen.h"
#include "game/basics/payment/LocalStore.h"
#include "game/basics/payment/Payment.h"
#include "game/basics/payment/PriceButton.h"
#include "game/basics/payment/Products.h"
#include "game/basics/payment/PurchaseStatistics.h"
#include "game/basics/payment/Tickets.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/Popup.h"

Feature PaymentFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<PriceButton>();
            types.Add<TicketsButton>();
            types.Add<StoreSheet>();
            types.Add<LoadingScreenReferenceHolder>();
          },
      .project =
          [](Container& container) {
            container.Single<Products>();
            BindIAPPurchaseStatistics(container);
            BindLocalStore(container);
            BindIAP(container);
          },
      .played =
          [](Container& container, Scene& scene) {
            BindPopupParts<LoadingScreenReferenceHolder>(container, scene, {"screens/loading"});
            BindLoadingScreenController(container);
            BindPayment(container);
            BindTicketsController(container);
          },
  };
}
