#include "game/basics/sounds/AudioHandler.h"

#include <algorithm>

#include "engine/audio/SoundBank.h"
#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "game/basics/core/Player.h"

namespace {

void CheckClips(const AudioSettings& settings) {
  ContentFaults faults;
  for (const auto& clip : detail::EnumNames<ClipName>) {
    if (std::ranges::find(settings.clips, clip.name, &SoundClip::name) == settings.clips.end())
      faults.Add("settings/audio.xml", 1, fmt::format("there is no clip {}", clip.name));
  }
  faults.Throw();
}

class AudioHandlerImpl final : public AudioHandler, public Disposable {
 public:
  AudioHandlerImpl(Clock& clock, Random& random, Speaker& speaker, SoundBank& bank, AudioSettings& settings,
                   Player& properties, Maybe<InterfaceSounds> sounds)
      : clock_(clock), random_(random), speaker_(speaker), bank_(bank), properties_(properties) {
    CheckClips(settings);
    if (sounds) sounds_ = *sounds;
  }

  void Dispose() override { speaker_.Stop(slicing_); }

  // ---- what happens often: not sooner than so many seconds after the last time, and each time a little different
  void PlayCutSound() override {
    hasCut_ = true;
    Repeat(cutting_, ClipName::CuttingSoundClip, 1, {0.8f, 1.2f}, 0.05f);
  }
  void Cracking() override { Repeat(cutting_, ClipName::CrackingAudioClip, 0.1f, {0.6f, 1.4f}, 0.7f); }
  void CoinFlying() override { Repeat(coins_, sounds_.coin.clip, sounds_.coin.volume, {0.96f, 1.03f}, 0.1f); }
  void GemFlying() override { Repeat(gems_, sounds_.gem.clip, sounds_.gem.volume, {0.96f, 1.03f}, 0.1f); }
  void SellCube(bool play) override { RepeatWhole(selling_, ClipName::CubeSellingSoundClip, 0.25f, play); }
  void DollarHandle(bool play) override { RepeatWhole(money_, ClipName::DollarHandleSoundClip, 0.2f, play); }
  void CollectCube() override {
    // A cube that is gathered in the moment of a cut makes only the cut's sound.
    if (!std::exchange(hasCut_, false)) {
      Repeat(collecting_, ClipName::CollectCubeWithBladeSoundClip, 0.25f, {0.9f, 1}, 0.05f);
    }
  }
  void UpgradeCar() override {
    Repeat(upgrade_, ClipName::UpgradeCarAudioClip, 1, {1, 1}, Find(ClipName::UpgradeCarAudioClip).seconds / 2,
           &upgradeTone_);
  }
  void CollectedSand() override {
    if (clock_.Time() < sand_.silentUntil) return;
    const auto clip = static_cast<std::size_t>(random_.Range(0, static_cast<int>(sounds_.sand.size())));
    Repeat(sand_, sounds_.sand[clip], sounds_.sandVolume, {1, 1}, 0.65f);
  }
  void PowerNotEnough() override {
    Repeat(power_, ClipName::PowerNotEnoughAudioClip, 0.1f, {0.5f, 1}, 0.1f, &upgradeTone_);
  }

  // ---- what happens once in a while
  void DropItem() override { PlayOneShot(ClipName::ItemDroppingSoundClip, 0.35f); }
  void GetStar() override { PlayOneShot(ClipName::StarGettingSoundClip, 0.2f); }
  void UpgradeClicking() override { PlayUpgrade(sounds_.upgrading.clip, sounds_.upgrading.volume); }
  void Clicked() override { PlayOneShot(sounds_.clicked.clip, sounds_.clicked.volume); }
  void ToggleClicked() override { PlayOneShot(sounds_.toggled.clip, sounds_.toggled.volume); }
  void BuyCarParts() override { PlayOneShot(ClipName::VehicleOrPartsBuyingSoundClip, 0.2f); }
  void BuyVehicle() override { PlayOneShot(ClipName::VehicleOrPartsBuyingSoundClip, 0.2f); }
  void CollectItem() override { PlayOneShot(ClipName::CollectItemSoundClip, 0.35f); }
  void DropRoll() override { PlayOneShot(ClipName::DropRollSoundClip, 0.1f); }
  void PopRoll() override { PlayOneShot(ClipName::PopRollSoundClip, 0.15f); }
  void GiftBoxPrepare() override { PlayOneShot(ClipName::GiftPrepareOpeningSoundClip, 0.3f); }
  void GiftBoxOpen() override { PlayOneShot(ClipName::GiftOpeningSoundClip, 0.4f); }
  void Fly(float volume) override { PlayOneShot(sounds_.fly, volume); }
  void DailyMissionRewardPopupShown() override { PlayOneShot(ClipName::DailyMissionRewardPopupSoundClip, 0.3f); }
  void DropPumpkin() override { PlayOneShot(ClipName::DropPumpkinSoundClip, 0.15f); }
  void CollectPumpkin() override { PlayOneShot(ClipName::CollectPumpkinSoundClip, 0.2f); }
  void Ringing() override { PlayOneShot(ClipName::Ringing, 1); }
  void UpgradeCarClicked() override { PlayUpgrade(ClipName::UpgradeClickedSoundClip, 0.3f); }
  void LevelCompletedScreenShown() override { PlayOneShot(ClipName::LevelCompletedAudioClip, 0.3f); }
  void LevelCompletedScreenGetMoreCrystal() override { PlayOneShot(ClipName::RefuelingAudioClip, 0.3f); }
  void PlayBlind() override { PlayOneShot(ClipName::Fly, 0.6f); }
  void Refueling() override { PlayOneShot(ClipName::RefuelingAudioClip, 0.5f); }
  void FuelNotEnough() override { PlayOneShot(ClipName::FuelNotEnoughAudioClip, 0.5f); }
  void PlayOneShot(ClipName clip, float volume, float pitch = 1) override {
    if (!properties_.IsSoundEnabled()) return;
    // Prizes that set off together are one gust: a sound over itself is no richer, only twice as loud.
    if (std::exchange(heardIn_, clock_.Frame()) != clock_.Frame()) heard_.clear();
    const SoundBank::Sound& sound = Find(clip);
    if (std::ranges::find(heard_, &sound) != heard_.end()) return;
    heard_.push_back(&sound);
    speaker_.Play(sound.sound, volume, pitch);
  }

  // ---- the cutting of rolls pauses while none is cut
  void PlaySliceSound() override {
    if (!properties_.IsSoundEnabled()) return;
    if (slicing_ != 0) return speaker_.Hold(slicing_, false);
    slicing_ = speaker_.Play(Find(ClipName::SliceSoundClip).sound, 0.5f, 1, true);
  }
  void StopSliceSound() override { speaker_.Hold(slicing_, true); }
  void SetRollLevel() override {
    Find(ClipName::SliceSoundClip);
    bank_.Unload(EnumName(ClipName::CuttingSoundClip));
  }
  void SetCubeLevel() override {
    Find(ClipName::CuttingSoundClip);
    bank_.Unload(EnumName(ClipName::SliceSoundClip));
  }

 private:
  struct Source {
    double silentUntil = 0;  // game time
    std::uint64_t playing = 0;
  };
  struct Tone {
    float volume = 1, pitch = 1;
  };

  const SoundBank::Sound& Find(ClipName clip) { return bank_.Find(EnumName(clip)); }
  void PlayUpgrade(ClipName clip, float volume) { PlayOneShot(clip, volume * upgradeTone_.volume, upgradeTone_.pitch); }
  void Repeat(Source& source, ClipName clip, float volume, std::pair<float, float> pitch, float after,
              Tone* kept = nullptr) {
    if (clock_.Time() < source.silentUntil || !properties_.IsSoundEnabled()) return;
    source.silentUntil = clock_.Time() + static_cast<double>(after);
    const Tone tone{volume, random_.Range(pitch.first, pitch.second)};
    source.playing = speaker_.Play(Find(clip).sound, tone.volume, tone.pitch);
    if (kept) *kept = tone;
  }
  void RepeatWhole(Source& source, ClipName clip, float volume, bool play) {
    if (play) return Repeat(source, clip, volume, {1, 1}, Find(clip).seconds);
    speaker_.Stop(std::exchange(source.playing, 0));
    source.silentUntil = 0;
  }

  Clock& clock_;
  Random& random_;
  Speaker& speaker_;
  SoundBank& bank_;
  Player& properties_;
  InterfaceSounds sounds_;
  Source cutting_, coins_, gems_, selling_, money_, collecting_, upgrade_, power_, sand_;
  Tone upgradeTone_;  // the hint that power lacks lowers the clicks on upgrades, until one is bought
  std::vector<const SoundBank::Sound*> heard_;  // what has begun in this frame
  std::int64_t heardIn_ = -1;
  std::uint64_t slicing_ = 0;
  bool hasCut_ = false;
};

}  // namespace

void BindAudioHandler(Container& container) {
  container.Single<AudioHandlerImpl>().As<AudioHandler, UIAudioHandler, SandLevelSuckAudio>();
}
