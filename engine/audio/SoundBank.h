#pragma once
#include <map>
#include <string_view>

#include "engine/audio/SoundClip.h"
#include "engine/audio/Speaker.h"

/// All sounds of the game: settings/audio.xml.
struct AudioSettings {
  std::vector<SoundClip> clips;
  FIELDS(clips)
};

/// Has each sound ready once it has been played for the first time.
class SoundBank {
 public:
  SoundBank(Speaker& speaker, AudioSettings& settings) : speaker_(speaker), settings_(settings) {}
  SoundBank(const SoundBank&) = delete;

  struct Sound {
    int sound = 0;  // for the speaker
    float seconds = 0;
  };
  /// Throws std::out_of_range for an unknown name.
  const Sound& Find(std::string_view name);
  /// Takes no memory until it is asked for again.
  void Unload(std::string_view name);

 private:
  Speaker& speaker_;
  AudioSettings& settings_;
  std::map<std::string_view, Sound> ready_;
};
