#pragma once
#include <array>

#include "engine/compose/Container.h"
#include "game/basics/sounds/ClipName.h"

/// The sounds of the interface.
class UIAudioHandler {
 public:
  virtual ~UIAudioHandler() = default;
  virtual void Clicked() = 0;
  virtual void ToggleClicked() = 0;
  virtual void UpgradeClicking() = 0;
  virtual void CoinFlying() = 0;
  virtual void GemFlying() = 0;
  virtual void LevelCompletedScreenShown() = 0;
  virtual void LevelCompletedScreenGetMoreCrystal() = 0;
  virtual void Fly(float volume) = 0;
};

/// Which clips the interface plays, and how loud. A world beside the main scene may offer sounds of its own.
struct InterfaceSounds {
  struct Sound {
    ClipName clip{};
    float volume = 1;
  };
  Sound clicked{ClipName::ClickSoundClip, 0.2f};
  Sound toggled{ClipName::ToggleClickedSoundClip, 0.2f};
  Sound upgrading{ClipName::UpgradeClickedSoundClip, 0.1f};
  Sound coin{ClipName::CoinsFlyingSoundClip, 0.4f};
  Sound gem{ClipName::GemsFlyingSoundClip, 0.4f};
  ClipName fly = ClipName::Fly;  // who plays it says how loud
  std::array<ClipName, 3> sand{ClipName::CollectedCubeSoundClip1, ClipName::CollectedCubeSoundClip2,
                               ClipName::CollectedCubeSoundClip3};
  float sandVolume = 0.25f;
};

/// The sound of sand that is sucked in.
class SandLevelSuckAudio {
 public:
  virtual ~SandLevelSuckAudio() = default;
  virtual void CollectedSand() = 0;
};

/// All sound effects of the main scene. Nothing sounds while the player has switched sound off.
class AudioHandler : public UIAudioHandler, public SandLevelSuckAudio {
 public:
  virtual void PlayCutSound() = 0;
  virtual void SellCube(bool play) = 0;
  virtual void DollarHandle(bool play) = 0;
  virtual void DropItem() = 0;
  virtual void GetStar() = 0;
  virtual void BuyCarParts() = 0;
  virtual void BuyVehicle() = 0;
  virtual void CollectItem() = 0;
  virtual void CollectCube() = 0;
  virtual void DropPumpkin() = 0;
  virtual void CollectPumpkin() = 0;
  virtual void PlaySliceSound() = 0;
  virtual void StopSliceSound() = 0;
  virtual void DropRoll() = 0;
  virtual void PopRoll() = 0;
  virtual void GiftBoxPrepare() = 0;
  virtual void GiftBoxOpen() = 0;
  virtual void Ringing() = 0;
  virtual void DailyMissionRewardPopupShown() = 0;
  virtual void UpgradeCar() = 0;
  virtual void Refueling() = 0;
  virtual void PowerNotEnough() = 0;
  virtual void FuelNotEnough() = 0;
  virtual void UpgradeCarClicked() = 0;
  virtual void PlayBlind() = 0;
  virtual void Cracking() = 0;
  /// The level's kind says which sound of cutting is kept ready: that of rolls, or that of cubes.
  virtual void SetRollLevel() = 0;
  virtual void SetCubeLevel() = 0;
  virtual void PlayOneShot(ClipName clip, float volume, float pitch = 1) = 0;
};
void BindAudioHandler(Container& container);
