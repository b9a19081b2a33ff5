#include "game/core/Feature.h"
#include "game/prompts/ConnectionLock.h"
#include "game/prompts/RateUs.h"
#include "game/prompts/TicketsPromo.h"
#include "game/ui/Popup.h"
#include "platform/ReviewPrompt.h"

Feature PromptsFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<ConnectionLockScreenReferenceHolder>();
            types.Add<TicketsPromoPopupReferenceHolder>();
          },
      .project = [](Container& container) { BindReviewPrompt(container); },
      .game =
          [](Container& container, Scene& scene) {
            BindPopupParts<ConnectionLockScreenReferenceHolder>(container, scene, {"screens/connectionLock"});
            BindPopupParts<TicketsPromoPopupReferenceHolder>(container, scene, {"screens/ticketsPromo"});
            BindConnectionLock(container);
            BindRateUsShow(container);
            BindTicketsPromoPopup(container);
          },
  };
}
