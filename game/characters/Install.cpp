#include "game/characters/CharacterShopAllItems.h"
#include "game/characters/CharacterShopBundlesCacheManager.h"
#include "game/characters/CharacterShopButton.h"
#include "game/characters/CharacterShopItemsController.h"
#include "game/characters/CharacterShopItemsView.h"
#include "game/characters/CharacterShopScreen.h"
#include "game/characters/CharacterShopUnlockRandomPrice.h"
#include "game/core/Feature.h"
#include "game/ui/GameScreen.h"
#include "game/ui/Popup.h"

namespace {

void BindButton(Container& container, Scene& scene) {
  SceneObject& column = scene.FindFirst<CustomGameScreenReferenceHolder>(true)->rightSideRectTransform->Object();
  SceneObject& button = container.Get<Content>().Create({"characters/hudButton"}, column);
  button.SetSiblingIndex(0);
  BindFromObject<CharacterShopButton>(container, button);
}

}  // namespace

Feature CharactersFeature() {
  return {
      .components =
          [](ComponentTypes& types) {
            types.Add<SkinnedMeshBundleComponent>();
            types.Add<CharacterLook>();
            types.Add<CharacterDriver>();
            types.Add<CharacterShopButton>();
            types.Add<CharacterShopItemHolder>();
            types.Add<CharacterShopScreenReferenceHolder>();
          },
      .game =
          [](Container& container, Scene& scene) {
            BindButton(container, scene);
            BindSettings<CharacterShopSettings>(container, "characterShop");
            BindPopupParts<CharacterShopScreenReferenceHolder>(container, scene, {"screens/characterShop"});
            BindCharacterShopAllItems(container);
            BindCharacterShopUnlockRandomPriceController(container);
            BindCharacterShopItemsController(container);
            BindCharacterShopItemsView(container);
            BindCharacterShopEventsController(container);
            BindCharacterShopBundlesCacheManager(container);
          },
  };
}
