#include "engine/audio/SoundBank.h"
#include "game/basics/core/Player.h"
#include "game/basics/sounds/AudioHandler.h"
#include "tests/game/PlayFixture.h"

namespace {

class CountingSpeaker final : public Speaker {
 public:
  int Load(std::span<const std::int16_t>) override { return 0; }
  void Unload(int) override {}
  std::uint64_t Play(int, float volume, float, bool) override {
    lastVolume = volume;
    return static_cast<std::uint64_t>(++played);
  }
  void Stop(std::uint64_t) override {}
  void Hold(std::uint64_t playing, bool held) override { (held ? lastHeld : lastLetGo) = playing; }
  void SetPaused(bool) override {}
  int played = 0;
  float lastVolume = 0;
  std::uint64_t lastHeld = 0, lastLetGo = 0;
};

class SoundTest : public PlayTest {
 protected:
  AudioHandler& BeginWithSounds() {
    Begin();
    services = std::make_unique<Container>("Sounds", &program->Services());
    services->Instance<Speaker>(speaker);
    BindAudioHandler(*services);
    services->Start();
    return services->Get<AudioHandler>();
  }
  CountingSpeaker speaker;
  std::unique_ptr<Container> services;
};

/// Does a job when it is collected.
class LazyWorkers final : public Workers {
 public:
  void Run(std::function<void()> job, std::function<void(std::exception_ptr)> done) override {
    waiting.push_back([job = std::move(job), done = std::move(done)] {
      job();
      done(nullptr);
    });
  }
  void RunWeb(std::function<void()>, std::function<void(std::exception_ptr)>) override {}
  void Collect(bool) override {
    for (const auto& job : std::exchange(waiting, {})) job();
  }
  std::vector<std::function<void()>> waiting;
};

TEST(Sounds, AreMadeOneByOneSoThatNobodyWaitsForThemAll) {
  AudioSettings settings;
  for (const char* name : {"Click", "Fly", "Coin"}) {
    settings.clips.emplace_back().name = name;
    settings.clips.back().layers.emplace_back();
  }
  CountingSpeaker speaker;
  LazyWorkers workers;
  SoundBank bank(speaker, settings, workers);
  for (std::size_t i = 0; i < settings.clips.size(); ++i) {
    EXPECT_EQ(workers.waiting.size(), 1u);
    workers.Collect(true);
  }
  EXPECT_TRUE(workers.waiting.empty());
}

TEST_F(SoundTest, SwitchedOffSoundStaysSilentUntilItIsOnAgain) {
  AudioHandler& audio = BeginWithSounds();
  const auto playAll = [&] {
    play->Seconds(1);
    audio.Clicked();
    audio.PlayCutSound();
    audio.PlaySliceSound();
    audio.PlayOneShot(ClipName::Fly, 1);
  };
  Get<Player>().IsSoundEnabled.Set(false);
  playAll();
  EXPECT_EQ(speaker.played, 0);
  Get<Player>().IsSoundEnabled.Set(true);
  playAll();
  EXPECT_GE(speaker.played, 4);
}

TEST_F(SoundTest, WhatBeginsTwiceInAFrameIsHeardOnce) {
  AudioHandler& audio = BeginWithSounds();
  for (int frame = 1; frame <= 2; ++frame) {
    play->Seconds(0.1);
    audio.Fly(1);
    audio.Fly(0.3f);
    EXPECT_EQ(speaker.played, frame);
  }
}

TEST_F(SoundTest, TheHintThatPowerLacksLowersClicksOnUpgradesUntilOneIsBought) {
  AudioHandler& audio = BeginWithSounds();
  audio.PowerNotEnough();
  audio.UpgradeCarClicked();
  EXPECT_FLOAT_EQ(speaker.lastVolume, 0.3f * 0.1f);
  audio.LevelCompletedScreenShown();
  EXPECT_FLOAT_EQ(speaker.lastVolume, 0.3f);
  play->Seconds(0.1);
  audio.UpgradeCar();
  audio.UpgradeCarClicked();
  EXPECT_FLOAT_EQ(speaker.lastVolume, 0.3f);
}

TEST_F(SoundTest, TheCuttingOfRollsGoesOnWhereItPaused) {
  AudioHandler& audio = BeginWithSounds();
  audio.PlaySliceSound();
  audio.StopSliceSound();
  audio.PlaySliceSound();
  EXPECT_EQ(speaker.played, 1);
  EXPECT_EQ(speaker.lastHeld, 1);
  EXPECT_EQ(speaker.lastLetGo, 1);
}

}  // namespace
