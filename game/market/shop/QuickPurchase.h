#pragma once
#include <vector>

#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/basics/ui/Screen.h"

/// Small popups that sell what the player lacks, over whatever needs it: a PriceButton that is too dear opens them, and
/// so do the plus buttons of the counters.
class QuickPurchaseScreenEventController : public Screen {};  // gems
class QuickPurchaseTicketScreenEventController : public Screen {};
class QuickPurchaseCoinPackController : public Screen {};

/// Their cells sell by themselves.
class QuickPurchaseScreenReferenceHolder final : public Component {};
class QuickPurchaseTicketScreenReferenceHolder final : public Component {};
class QuickPurchaseCoinPackReferenceHolder final : public Component {
 public:
  std::vector<Ref<SceneObject>> itemAnimators;  // the cells, which come one after the other
  FIELDS(itemAnimators)
};

void BindQuickPurchaseScreenEventController(Container& container);
void BindQuickPurchaseTicketScreenEventController(Container& container);
void BindQuickPurchaseCoinPackController(Container& container);
