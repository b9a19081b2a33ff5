#include "game/worlds/crystal/CrystalFeedback.h"

#include "engine/base/Random.h"
#include "game/basics/core/Player.h"
#include "game/basics/sounds/AudioHandler.h"
#include "platform/Haptic.h"

namespace {

constexpr int FramesBetween = 3;  // cubes that are heard or felt

class CrystalFeedbackImpl final : public CrystalFeedback, public Tickable {
 public:
  CrystalFeedbackImpl(AudioHandler& audio, Haptic& haptic, Player& player, Random& random)
      : audio_(audio), haptic_(haptic), player_(player), random_(random) {}

  void CollectedCube() override {
    if (frames_ <= FramesBetween) return;
    frames_ = 0;
    constexpr ClipName clips[] = {ClipName::CrystalCubeSoundClip1, ClipName::CrystalCubeSoundClip2,
                                  ClipName::CrystalCubeSoundClip3};
    audio_.PlayOneShot(clips[random_.Range(0, 3)], 0.3f, random_.Range(1.4f, 2.f));
    if (player_.IsHaptic()) haptic_.LightImpact();
  }
  void CollectedAllCubes() override {
    audio_.PlayOneShot(ClipName::SwallowedAllCubesSoundClip, 0.3f);
    if (player_.IsHaptic()) haptic_.MediumImpact();
  }
  void CollectedBigCrystal() override {
    if (player_.IsHaptic()) haptic_.LightImpact();
  }
  void Failed() override { audio_.PlayOneShot(ClipName::FailSoundClip, 1); }

  void Tick() override { ++frames_; }

 private:
  AudioHandler& audio_;
  Haptic& haptic_;
  Player& player_;
  Random& random_;
  int frames_ = 0;  // since the last cube
};

}  // namespace

void BindCrystalFeedback(Container& container) {
  container.Single<CrystalFeedbackImpl>().As<CrystalFeedback>();
}
