#pragma once
#include "engine/ui/Controls.h"
#include "game/showroom/chests/ChestBox.h"
#include "game/showroom/kit/Kit.h"
#include "game/showroom/products/Prizes.h"

namespace Kit {

class FinalScreenReferenceHolder final : public Component {
 public:
  Ref<Label> textDiamondsNumber;
  Ref<Button> buttonGetX, buttonNoThanks, buttonNextLevel, buttonRestart;
  Ref<Label> getXText;
  Ref<ChestBoxProgressPanel> panelChestBoxProgress;
  Ref<SceneObject> screenPresetFinalMain, screenPresetFinalRewardedShown, screenPresetFinalNextClicked;
  FIELDS(textDiamondsNumber, buttonGetX, buttonNoThanks, buttonNextLevel, buttonRestart, getXText,
         panelChestBoxProgress, screenPresetFinalMain, screenPresetFinalRewardedShown, screenPresetFinalNextClicked)
};

/// settings/kitFinal.xml
struct FinalSettings {
  int chestProgress = 20;  // per cent of a chest that a level is worth
  FIELDS(chestProgress)
};

/// The end of a level: gems, more of them for an ad, and how near the next chest is.
void InstallFinalScreen(Container& container, SceneObject& screen);

}  // namespace Kit
