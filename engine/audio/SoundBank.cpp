#include "engine/audio/SoundBank.h"

#include <stdexcept>

const SoundBank::Sound& SoundBank::Find(std::string_view name) {
  if (const auto found = ready_.find(name); found != ready_.end()) return found->second;
  for (const SoundClip& clip : settings_.clips) {
    if (clip.name == name) return ready_[clip.name] = {speaker_.Load(clip.Samples()), clip.Seconds()};
  }
  throw std::out_of_range(fmt::format("There is no sound {}", name));
}

void SoundBank::Unload(std::string_view name) {
  const auto found = ready_.find(name);
  if (found == ready_.end()) return;
  speaker_.Unload(found->second.sound);
  ready_.erase(found);
}
