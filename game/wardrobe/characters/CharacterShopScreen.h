#pragma once
#include "engine/compose/Container.h"
#include "engine/ui/Controls.h"
#include "game/basics/payment/PriceButton.h"
#include "game/basics/payment/TicketsButton.h"
#include "game/basics/ui/Buttons.h"
#include "game/basics/ui/Rays.h"
#include "game/basics/ui/Screen.h"
#include "game/wardrobe/characters/CharacterLook.h"

/// An item in its row.
class CharacterShopItemHolder final : public Component {
 public:
  Ref<Button> selectButton;
  Ref<RawImage> displayImage;
  OptionalRef<SceneObject> hiddenImage;  // shown instead of what is not owned
  // Outfits only.
  OptionalRef<Panel> tile;
  OptionalRef<PriceButton> vipButtonBuy;
  OptionalRef<Button> vipButtonTake;
  OptionalRef<SceneObject> vipChosenCheckmark;
  FIELDS(selectButton, displayImage, hiddenImage, tile, vipButtonBuy, vipButtonTake, vipChosenCheckmark)

  std::string id;
};

class CharacterShopScreenReferenceHolder final : public Component {
 public:
  Ref<GarageInputComponent> rotationInput;
  Ref<SceneObject> model;  // what turns on the podium
  Ref<CharacterLook> look;
  Ref<Rays> stars;                       // light behind what is new
  Ref<MeshRenderer> studio;              // the pictures of the cells are taken of it
  std::vector<Ref<Button>> sideButtons;  // by CharacterShopPanelMode, as the rows
  std::vector<Ref<SceneObject>> rows;
  Ref<SceneObject> commonPanel, vipPanel;
  Ref<ScrollView> commonScroll, vipScroll;
  Ref<SceneObject> buttonBlockPanel;  // over what can't be touched while an item opens
  Ref<TicketsButton> unlockRandomForAd;
  Ref<PriceButton> unlockRandomForCrystals;
  Ref<Label> unlockRandomForAdCounter;
  Ref<SceneObject> unlockRandomForFree;  // says that the first one costs nothing
  FIELDS(rotationInput, model, look, stars, studio, sideButtons, rows, commonPanel, vipPanel, commonScroll, vipScroll,
         buttonBlockPanel, unlockRandomForAd, unlockRandomForCrystals, unlockRandomForAdCounter, unlockRandomForFree)
  RULES(sideButtons.size() == 4, rows.size() == 4)
};

/// Hats, heads, clothes and outfits for the player's figure. It opens from the button on the display.
class CharacterShopEventsController : public Screen {};
void BindCharacterShopEventsController(Container& container);
