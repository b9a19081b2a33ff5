#include "engine/audio/Speaker.h"
#include "game/basics/core/Player.h"
#include "game/basics/sounds/AudioHandler.h"
#include "tests/game/PlayFixture.h"

namespace {

class CountingSpeaker final : public Speaker {
 public:
  int Load(std::span<const std::int16_t>) override { return 0; }
  std::uint64_t Play(int, float, float, bool) override { return static_cast<std::uint64_t>(++played); }
  void Stop(std::uint64_t) override {}
  void SetPaused(bool) override {}
  int played = 0;
};

TEST_F(PlayTest, SwitchedOffSoundStaysSilentUntilItIsOnAgain) {
  Begin();
  CountingSpeaker speaker;
  Container services("Sounds", &program->Services());
  services.Instance<Speaker>(speaker);
  BindAudioHandler(services);
  services.Start();
  auto& audio = services.Get<AudioHandler>();
  const auto playAll = [&] {
    play->Seconds(1);
    audio.Clicked();
    audio.PlayCutSound();
    audio.PlaySliceSound();
    audio.PlayOneShot("Fly", 1);
  };
  Get<Player>().IsSoundEnabled.Set(false);
  playAll();
  EXPECT_EQ(speaker.played, 0);
  Get<Player>().IsSoundEnabled.Set(true);
  playAll();
  EXPECT_GE(speaker.played, 4);
}

}  // namespace
