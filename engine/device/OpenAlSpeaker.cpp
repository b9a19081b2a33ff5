#include "engine/device/OpenAlSpeaker.h"

#include <AL/al.h>
#include <AL/alc.h>
#define AL_ALEXT_PROTOTYPES
#include <AL/alext.h>

#include <algorithm>
#include <array>
#include <vector>

#include "engine/base/Log.h"

namespace {

class OpenAlSpeaker final : public Speaker {
 public:
  OpenAlSpeaker(ALCdevice* device, ALCcontext* context) : device_(device), context_(context) {
    alcMakeContextCurrent(context);
    for (Voice& voice : voices_) alGenSources(1, &voice.source);
  }
  ~OpenAlSpeaker() override {
    for (const Voice& voice : voices_) alDeleteSources(1, &voice.source);
    alDeleteBuffers(static_cast<ALsizei>(sounds_.size()), sounds_.data());
    alcMakeContextCurrent(nullptr);
    alcDestroyContext(context_);
    alcCloseDevice(device_);
  }

  int Load(std::span<const std::int16_t> samples) override {
    ALuint sound = 0;
    alGenBuffers(1, &sound);
    alBufferData(sound, AL_FORMAT_MONO16, samples.data(), static_cast<ALsizei>(samples.size_bytes()), SampleRate);
    sounds_.push_back(sound);
    return static_cast<int>(sound);
  }
  void Unload(int sound) override {
    const auto buffer = static_cast<ALuint>(sound);
    for (const Voice& voice : voices_) {
      ALint used = 0;
      alGetSourcei(voice.source, AL_BUFFER, &used);
      if (used != sound) continue;
      alSourceStop(voice.source);
      alSourcei(voice.source, AL_BUFFER, 0);
    }
    alDeleteBuffers(1, &buffer);
    std::erase(sounds_, buffer);
  }

  std::uint64_t Play(int sound, float volume, float pitch, bool loops) override {
    for (Voice& voice : voices_) {
      const ALint state = StateOf(voice);
      if (state == AL_PLAYING || state == AL_PAUSED) continue;
      alSourcei(voice.source, AL_BUFFER, sound);
      alSourcef(voice.source, AL_GAIN, volume);
      alSourcef(voice.source, AL_PITCH, pitch);
      alSourcei(voice.source, AL_LOOPING, loops);
      alSourcePlay(voice.source);
      voice.volume = volume;
      return voice.playing = ++lastPlaying_;
    }
    return 0;
  }

  // What breaks off clicks, but to another volume OpenAL glides: it runs on unheard, or to its end.
  void Stop(std::uint64_t playing) override {
    Hold(playing, true);
    if (const Voice* voice = Find(playing)) alSourcei(voice->source, AL_LOOPING, AL_FALSE);
  }
  void Hold(std::uint64_t playing, bool held) override {
    if (const Voice* voice = Find(playing)) alSourcef(voice->source, AL_GAIN, held ? 0 : voice->volume);
  }

  void SetPaused(bool paused) override {
    for (const Voice& voice : voices_) {
      const ALint state = StateOf(voice);
      if (paused && state == AL_PLAYING) alSourcePause(voice.source);
      if (!paused && state == AL_PAUSED) alSourcePlay(voice.source);
    }
  }

 private:
  struct Voice {
    ALuint source = 0;
    std::uint64_t playing = 0;
    float volume = 0;
  };

  static ALint StateOf(const Voice& voice) {
    ALint state = 0;
    alGetSourcei(voice.source, AL_SOURCE_STATE, &state);
    return state;
  }
  const Voice* Find(std::uint64_t playing) const {
    const auto found = std::ranges::find(voices_, playing, &Voice::playing);
    return playing != 0 && found != voices_.end() ? &*found : nullptr;
  }

  ALCdevice* device_;
  ALCcontext* context_;
  std::array<Voice, 24> voices_;
  std::uint64_t lastPlaying_ = 0;
  std::vector<ALuint> sounds_;
};

}  // namespace

void HoldSoundDevice(bool held) {
  ALCcontext* context = alcGetCurrentContext();
  if (!context) return;
  ALCdevice* device = alcGetContextsDevice(context);
  held ? alcDevicePauseSOFT(device) : alcDeviceResumeSOFT(device);
}

std::unique_ptr<Speaker> MakeOpenAlSpeaker() {
  ALCdevice* device = alcOpenDevice(nullptr);
  ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (context) return std::make_unique<OpenAlSpeaker>(device, context);
  if (device) alcCloseDevice(device);
  LogWarning("There is no sound device");
  return std::make_unique<NoSpeaker>();
}
