#pragma once
#include "engine/ui/Controls.h"
#include "game/showroom/chests/OpeningChest.h"
#include "game/showroom/kit/Kit.h"

namespace Kit {

class ChestBoxReferenceHolder final : public Component {
 public:
  Ref<OpeningChest> chest;
  Ref<Button> buttonAdsOpen, buttonFreeOpen, buttonPickUp, buttonNoThanks;
  Ref<SceneObject> imageAds, imageAdsLoad;
  Ref<SceneObject> screenPresetChestBox, screenPresetOpenClicked, screenPresetOpenForFree;
  FIELDS(chest, buttonAdsOpen, buttonFreeOpen, buttonPickUp, buttonNoThanks, imageAds, imageAdsLoad,
         screenPresetChestBox, screenPresetOpenClicked, screenPresetOpenForFree)
};

/// One chest with one prize, opened for an ad or for nothing.
void InstallChestBox(Container& container, SceneObject& screen);
void InstallFreeChestBox(Container& container, SceneObject& screen);

/// The free one, for other screens to give. What is in it belongs to the player at once, whether it gets opened or not.
class FreeChest {
 public:
  FreeChest(PrizeSettings& settings, Prizes& prizes, Owner& owner)
      : settings_(settings), prizes_(prizes), owner_(owner) {}
  FreeChest(const FreeChest&) = delete;

  /// Its screen comes next.
  void Give();

 private:
  PrizeSettings& settings_;
  Prizes& prizes_;
  Owner& owner_;
};
/// After InstallPrizes.
void BindFreeChest(Container& container);

/// How near the next chest is: stands on the final screen.
class ChestBoxProgressPanel final : public Component {
 public:
  explicit ChestBoxProgressPanel(Lazy<ScreenProperties> properties, Tweens& tweens)
      : properties_(properties), tweens_(tweens) {}
  Ref<Label> textProgress;
  Ref<Slider> fillSprite;
  float secondsForAll = 1;  // that the empty bar takes to fill
  FIELDS(textProgress, fillSprite, secondsForAll)
  RULES(secondsForAll > 0)

  /// So many per cent more, kept at once; never beyond 100.
  void SetProgress(int delta);

 private:
  void Show(float percent) const;
  Lazy<ScreenProperties> properties_;
  Tweens& tweens_;
};

}  // namespace Kit
