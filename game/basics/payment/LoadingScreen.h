#pragma once
#include "engine/compose/Container.h"
#include "engine/ui/Graphics.h"
#include "game/basics/ui/Screen.h"

class LoadingScreenReferenceHolder final : public Component {
 public:
  std::vector<Ref<SceneObject>> presets;
  std::string spritesPaths;  // the folder of the frames that `image` goes through: 1, 2, 3 ...
  Ref<Image> image;
  Ref<Label> interstitialCount, loadingText;
  FIELDS(presets, spritesPaths, image, interstitialCount, loadingText)
  RULES(!presets.empty())
};

/// Covers everything while the player has to wait. It doesn't wait for its turn: it lies over whatever is open.
class LoadingScreenController : public Screen {
 public:
  virtual void Show() = 0;
  virtual void Hide() = 0;
  virtual void SetInterstitialCountText(std::string text) = 0;
  virtual void SetLoadingText(std::string text) = 0;
  /// Which of its looks comes next.
  virtual void SetPresetIndex(int index) = 0;
};
void BindLoadingScreenController(Container& container);
