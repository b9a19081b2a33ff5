#include "game/core/Feature.h"
#include "game/payment/IAP.h"
#include "game/payment/Payment.h"
#include "game/payment/PriceButton.h"
#include "game/payment/TicketsButton.h"

Feature PaymentFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<PriceButton>();
            types.Add<TicketsButton>();
          },
      .game =
          [](Container& container, Scene&) {
            BindPayment(container);
            BindIAP(container);
          },
  };
}
