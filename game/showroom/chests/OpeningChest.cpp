#include "game/showroom/chests/OpeningChest.h"

#include "game/basics/ui/BoxShake.h"

namespace Kit {

constexpr float OpenLid = 100;  // degrees
constexpr float LidSeconds = 0.35f;

Routine OpeningChest::Open(Prize prize) {
  audio_->PlayOneShot(ClipName::ChestKey, 1);
  tweens_.Start(BoxShake::Of(*chest, random_, 1, 0.05f));
  co_await Seconds(BoxShake::Seconds);
  audio_->PlayOneShot(ClipName::OpenChest, 1);
  light->SetActive(true);
  tweens_.Start(ScaleTo(*chest, glm::vec3(1), 0.3f).Ease(Easing::OutBack));
  tweens_.Start(Tween(LidSeconds,
                      [lid = lid](float share) {
                        lid->SetLocalRotation(FromEuler({OpenLid * share, 0, 0}));
                      })
                    .Ease(Easing::OutBack)
                    .Of(*lid));
  co_await Seconds(LidSeconds);
  audio_->PlayOneShot(ClipName::ChestFlash, 1);
  prizeParent->Show(prize);
  SceneObject& shown = prizeParent->Object();
  PopIn(tweens_, shown, 0.4f);
}

void OpeningChest::Close() {
  for (const Ref<SceneObject>& part : {chest, lid}) tweens_.StopAllOf(*part);
  chest->SetLocalScale(glm::vec3(1));
  lid->SetLocalRotation(FromEuler({0, 0, 0}));
  light->SetActive(false);
  prizeParent->Object().SetActive(false);
}

}  // namespace Kit
