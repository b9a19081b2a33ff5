#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/GameScreen.h"
#include "game/basics/ui/Screen.h"
#include "game/level/island/IslandTriggers.h"
#include "game/level/refueling/FuelSpray.h"

class RefuelingScreenReferenceHolder final : public Component {
 public:
  Ref<SceneObject> screenObject;
  Ref<SceneObject> content;  // all of it but the dial: fades in and out
  Ref<GaugeReferenceHolder> gauge;
  Ref<FuelSpray> spray;
  Ref<SceneObject> offer;  // infinite fuel for some minutes
  Ref<TicketsButton> offerButton;
  Ref<Label> offerMinutes;
  Ref<Button> continueButton;
  Ref<SceneObject> maxTextBlock;  // for those who have fuel for good
  Ref<SceneObject> countersParent;
  FIELDS(screenObject, content, gauge, spray, offer, offerButton, offerMinutes, continueButton, maxTextBlock,
         countersParent)
};

/// A copy of the fuel gauge flies from the display to the middle of the screen, fills up, and flies back. Every way out
/// fills the tank.
class RefuelingScreenController : public Screen {
 public:
  virtual void Show() = 0;
  /// The dial has filled up; never for a tank that was full.
  Event<> OnRefueled;
};
void BindRefuelingScreenController(Container& container);

/// Opens the screen when the vehicle drives onto the spot.
void BindFuelStationController(Container& container);
