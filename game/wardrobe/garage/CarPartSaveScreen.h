#pragma once
#include "engine/compose/Container.h"
#include "engine/ui/Graphics.h"
#include "engine/ui/ModelView.h"
#include "game/basics/payment/PriceButton.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/Screen.h"
#include "game/level/ground/CarLook.h"

class CarPartSaveScreenReferenceHolder final : public Component {
 public:
  Ref<SceneObject> veil;
  Ref<Rect> content;
  Ref<Panel> stage;
  Ref<ModelView> view;
  Ref<CarLook> model;
  Ref<Label> popupTitle, name;
  Ref<Button> takeButton;
  Ref<TicketsButton> getForReward;
  Ref<PriceButton> buyButton;               // for gems or in the store
  float height = 0, largeHeight = 0;        // of the popup, with one button and with two
  float firstButton = 0, secondButton = 0;  // from its upper edge
  float sizeBesidePlay = 1;                 // then it stands at the top, between the gauges ...
  float topBesidePlay = 0;                  // ... and below the counters
  FIELDS(veil, content, stage, view, model, popupTitle, name, takeButton, getForReward, buyButton, height, largeHeight,
         firstButton, secondButton, sizeBesidePlay, topBesidePlay)
};

/// What was found on a level is worn for a while; then the player is asked whether to keep it, and may drive on
/// meanwhile.
class CarPartSaveScreenEventsController : public Screen {
 public:
  /// The vehicle has touched a part.
  virtual void ShowTakeScreen(CarPartType type, int index) = 0;
  /// Also beside play, when it is no screen for others.
  virtual bool IsOffering() const = 0;
  Event<> OnShowTookPart;     // it shall fly onto the vehicle
  Event<> OnDestroyTookPart;  // nobody wants it
};
void BindCarPartSaveScreenEventsController(Container& container);
