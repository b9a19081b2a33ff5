#include "engine/device/OpenAlSpeaker.h"

#include <AL/al.h>
#include <AL/alc.h>

#include <array>
#include <vector>

#include "engine/base/Log.h"

namespace {

class OpenAlSpeaker final : public Speaker {
 public:
  OpenAlSpeaker(ALCdevice* device, ALCcontext* context) : device_(device), context_(context) {
    alcMakeContextCurrent(context);
    alGenSources(static_cast<ALsizei>(sources_.size()), sources_.data());
  }
  ~OpenAlSpeaker() override {
    alDeleteSources(static_cast<ALsizei>(sources_.size()), sources_.data());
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
    return static_cast<int>(sounds_.size()) - 1;
  }

  std::uint64_t Play(int sound, float volume, float pitch, bool loops) override {
    for (std::size_t i = 0; i < sources_.size(); ++i) {
      ALint state = 0;
      alGetSourcei(sources_[i], AL_SOURCE_STATE, &state);
      if (state == AL_PLAYING || state == AL_PAUSED) continue;
      alSourcei(sources_[i], AL_BUFFER, static_cast<ALint>(sounds_[static_cast<std::size_t>(sound)]));
      alSourcef(sources_[i], AL_GAIN, volume);
      alSourcef(sources_[i], AL_PITCH, pitch);
      alSourcei(sources_[i], AL_LOOPING, loops);
      alSourcePlay(sources_[i]);
      return playings_[i] = ++lastPlaying_;
    }
    return 0;
  }

  void Stop(std::uint64_t playing) override {
    for (std::size_t i = 0; i < sources_.size(); ++i) {
      if (playing != 0 && playings_[i] == playing) alSourceStop(sources_[i]);
    }
  }

  void SetPaused(bool paused) override {
    for (const ALuint source : sources_) {
      ALint state = 0;
      alGetSourcei(source, AL_SOURCE_STATE, &state);
      if (paused && state == AL_PLAYING) alSourcePause(source);
      if (!paused && state == AL_PAUSED) alSourcePlay(source);
    }
  }

 private:
  ALCdevice* device_;
  ALCcontext* context_;
  std::array<ALuint, 24> sources_{};
  std::array<std::uint64_t, 24> playings_{};
  std::uint64_t lastPlaying_ = 0;
  std::vector<ALuint> sounds_;
};

}  // namespace

std::unique_ptr<Speaker> MakeOpenAlSpeaker() {
  ALCdevice* device = alcOpenDevice(nullptr);
  ALCcontext* context = device ? alcCreateContext(device, nullptr) : nullptr;
  if (context) return std::make_unique<OpenAlSpeaker>(device, context);
  if (device) alcCloseDevice(device);
  LogWarning("There is no sound device");
  return std::make_unique<NoSpeaker>();
}
