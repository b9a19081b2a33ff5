#include "game/core/Feature.h"
#include "game/payment/IAP.h"
#include "game/payment/LoadingScreen.h"
#include "game/payment/LocalStore.h"
#include "game/payment/Payment.h"
#include "game/payment/PriceButton.h"
#include "game/payment/Products.h"
#include "game/payment/PurchaseStatistics.h"
#include "game/payment/Tickets.h"
#include "game/payment/TicketsButton.h"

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
      .game =
          [](Container& container, Scene& scene) {
            BindFromScene<LoadingScreenReferenceHolder>(container, scene);
            BindLoadingScreenController(container);
            BindPayment(container);
            BindTicketsController(container);
          },
  };
}
