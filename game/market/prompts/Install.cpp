#include "game/basics/core/Feature.h"
#include "game/basics/ui/Popup.h"
#include "game/market/prompts/ConnectionLock.h"
#include "game/market/prompts/RateUs.h"
#include "game/market/prompts/TicketsPromo.h"
#include "platform/ReviewPrompt.h"

Feature PromptsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<ConnectionLockScreenReferenceHolder>();
            types.Add<TicketsPromoPopupReferenceHolder>();
          },
      .project = [](Container& container) { BindReviewPrompt(container); },
      .played =
          [](Container& container, Scene& scene) {
            BindPopupParts<ConnectionLockScreenReferenceHolder>(container, scene, {"screens/connectionLock"});
            BindConnectionLock(container);
          },
      .game =
          [](Container& container, Scene& scene) {
            BindPopupParts<TicketsPromoPopupReferenceHolder>(container, scene, {"screens/ticketsPromo"});
            BindRateUsShow(container);
            BindTicketsPromoPopup(container);
          },
  };
}
