#pragma once
#include <cstdint>
#include <string>
#include <vector>

#include "engine/content/Fields.h"

/// A sound as a recipe: tones and noises, one over the other.
struct SoundClip {
  enum class Wave { Sine, Wood, Square, Noise };  // wood: a tone with the ring of a xylophone
  struct Layer {
    Wave wave = Wave::Sine;
    float from = 440;  // hertz at its start; of noise: how bright it is
    float to = 440;    // ...and at its end
    float seconds = 0.1f;
    float attack = 0.004f;  // seconds until it is loudest; then it fades
    float volume = 0.5f;
    float delay = 0;  // seconds
    FIELDS(wave, from, to, seconds, attack, volume, delay)
    RULES(from > 0, to > 0, seconds > 0, seconds < 10, delay < 10)
  };
  std::string name;
  bool loops = false;  // goes on without a seam: its layers neither rise nor fade, and its end runs into its beginning
  std::vector<Layer> layers;
  FIELDS(name, loops, layers)

  float Seconds() const;
  std::vector<std::int16_t> Samples() const;
};
