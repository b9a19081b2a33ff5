#include "game/core/Feature.h"
#include "game/store/InfiniteFuelOffer.h"

Feature StoreFeature() {
  return {
      .game = [](Container& container, Scene&) { BindInfiniteFuelSpecialOffer(container); },
  };
}
