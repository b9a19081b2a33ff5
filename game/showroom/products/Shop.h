#pragma once
#include "engine/ui/Controls.h"
#include "engine/ui/ScrollPages.h"
#include "game/showroom/kit/Kit.h"
#include "game/showroom/products/Prizes.h"

namespace Kit {

/// A cell of the shop: an owned item, or a lock.
class ProductCell final : public Component {
 public:
  Ref<Button> button;
  Ref<SceneObject> lockedSprite, model, outline, highlight;
  Ref<ModelView> view;
  FIELDS(button, lockedSprite, model, outline, highlight, view)
};

class ShopReferenceHolder final : public Component {
 public:
  Ref<ScrollView> view;
  Ref<ScrollPages> pages;
  Ref<SceneObject> shelves, marks;  // the first mark is there, as those of other shelves look
  glm::vec2 activeMarkSize{0};
  Colour activeMarkColour;
  Ref<Label> groupTitle, costText, rewardText;
  Ref<Button> closeButton, getRandomButton, getDiamondsButton;
  Ref<SceneObject> adsOn, adsOff;
  FIELDS(view, pages, shelves, marks, activeMarkSize, activeMarkColour, groupTitle, costText, rewardText, closeButton,
         getRandomButton, getDiamondsButton, adsOn, adsOff)
};

/// settings/kitShop.xml
struct ShopSettings {
  int diamondsToGet = 50;  // for an ad
  FIELDS(diamondsToGet)
  RULES(diamondsToGet > 0)
};

/// How many products of a group stand on each of its shelves: nine on the first, up to ten on the others.
std::vector<int> DivideIntoShelves(int products);

/// Items of the catalogue, a shelf at a time. Which one a purchase opens is drawn.
void InstallShop(Container& container, SceneObject& screen);

}  // namespace Kit
