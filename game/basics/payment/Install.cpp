#include "game/basics/core/Feature.h"
#include "game/basics/payment/CounterWait.h"
#include "game/basics/payment/LoadingScreen.h"
#include "game/basics/payment/LocalStore.h"
#include "game/basics/payment/Payment.h"
#include "game/basics/payment/PriceButton.h"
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
      .project = [](Container& container) { BindLocalStore(container); },
      .played =
          [](Container& container, Scene& scene) {
            BindPopupParts<LoadingScreenReferenceHolder>(container, scene, {"screens/loading"});
            BindLoadingScreenController(container);
            BindPayment(container);
            BindCounterWait(container);
            BindTicketsController(container);
          },
  };
}
