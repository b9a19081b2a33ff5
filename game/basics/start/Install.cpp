#include "game/basics/core/Feature.h"
#include "game/basics/start/ChosenLevel.h"
#include "game/basics/start/Consent.h"
#include "game/basics/start/GameSceneLoad.h"
#include "game/basics/start/LocalLoader.h"
#include "game/basics/start/SessionStartTracker.h"
#include "game/basics/start/SingletonsLoad.h"
#include "game/basics/start/StartUpFlows.h"
#include "platform/Attribution.h"
#include "platform/ConsentService.h"
#include "platform/PushMessaging.h"

Feature StartFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<LocalLoaderCanvasEventsComponent>();
            types.Add<ConsentPopupReferenceHolder>();
          },
      .project =
          [](Container& container) {
            BindSingletonsLoad(container);
            BindGameSceneLoad(container);
            BindSessionStartTracker(container);
            BindChosenLevel(container);
            BindAttribution(container);
            BindConsentService(container);
            BindPushMessaging(container);
            BindStartUpFlows(container);
            BindGdprUi(container);
            BindGDPRFlow(container);
          },
  };
}
