#include "game/basics/sounds/HapticService.h"

#include "game/basics/core/Player.h"
#include "platform/Haptic.h"

namespace {

constexpr int FramesBetween = 3;  // pulses

class HapticServiceImpl final : public HapticService, public Tickable, public IPausable, public IFocusable {
 public:
  HapticServiceImpl(Haptic& haptic, Player& properties) : haptic_(haptic), properties_(properties) {}

  void ShredCube() override { Light(); }
  void MakeCut(CutLevel level) override { level == CutLevel::NoFuel ? Medium() : Light(); }
  void TapToContinue() override { Light(); }
  void StopContinuous() override { haptic_.Stop(); }
  void Click() override { Light(); }
  void Failure() override { Medium(); }
  void DefaultedToClassicCameraMode() override { Medium(); }
  void Success() override { Light(); }
  void Stop() override { haptic_.Stop(); }

  void Tick() override { ++frames_; }
  void OnApplicationPause(bool paused) override {
    if (paused) haptic_.Stop();
  }
  void OnApplicationFocus(bool hasFocus) override {
    if (!hasFocus) haptic_.Stop();
  }

 private:
  void Light() {
    if (MayPulse()) haptic_.LightImpact();
  }
  void Medium() {
    if (MayPulse()) haptic_.MediumImpact();
  }
  bool MayPulse() {
    if (frames_ <= FramesBetween || !properties_.IsHaptic()) return false;
    frames_ = 0;
    return true;
  }

  Haptic& haptic_;
  Player& properties_;
  int frames_ = 0;  // since the last pulse
};

}  // namespace

void BindHapticService(Container& container) {
  container.Single<HapticServiceImpl>().As<HapticService>();
}
