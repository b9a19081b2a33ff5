#pragma once
#include "game/showroom/products/Prizes.h"

namespace Kit {

/// A chest that shakes, springs open and lets its prize out. Template: kit/openChest.
class OpeningChest final : public Component {
 public:
  OpeningChest(Tweens& tweens, Random& random, Lazy<AudioHandler> audio)
      : tweens_(tweens), random_(random), audio_(audio) {}

  Ref<SceneObject> chest, lid, light;
  Ref<PrizeView> prizeParent;
  FIELDS(chest, lid, light, prizeParent)

  /// Ends when the prize has begun to come.
  Routine Open(Prize prize);
  void Close();

 private:
  Tweens& tweens_;
  Random& random_;
  Lazy<AudioHandler> audio_;
};

}  // namespace Kit
