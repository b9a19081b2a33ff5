#include "game/core/Feature.h"
#include "game/decoration/DecorationStarter.h"

Feature DecorationFeature() {
  return {.game = [](Container& container, Scene&) { BindDecorationStarter(container); }};
}
