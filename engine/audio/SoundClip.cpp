#include "engine/audio/SoundClip.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/audio/Speaker.h"
#include "engine/base/Random.h"

namespace {

constexpr float Rate = Speaker::SampleRate;
constexpr float Fading = 5;  // e-folds over a layer's length

void Mix(const SoundClip::Layer& layer, std::vector<float>& sound) {
  Random random(7);
  const auto start = static_cast<std::size_t>(layer.delay * Rate);
  const auto length = static_cast<std::size_t>(layer.seconds * Rate);
  float phase = 0, noise = 0;
  for (std::size_t i = 0; i < length && start + i < sound.size(); ++i) {
    const float time = static_cast<float>(i) / Rate, share = time / layer.seconds;
    const float pitch = layer.from * std::pow(layer.to / layer.from, share);
    phase = std::fmod(phase + pitch / Rate, 1.f);
    const auto tone = [&](float harmonic) { return std::sin(2 * std::numbers::pi_v<float> * phase * harmonic); };
    float wave = 0;
    switch (layer.wave) {
      case SoundClip::Wave::Sine:
        wave = tone(1);
        break;
      case SoundClip::Wave::Wood:
        wave = tone(1) + 0.4f * tone(4) * std::exp(-18 * share);
        break;
      case SoundClip::Wave::Square:
        wave = std::tanh(3 * tone(1)) * 0.7f;
        break;
      case SoundClip::Wave::Noise:
        noise += (random.Range(-1.f, 1.f) - noise) * std::min(1.f, 6 * pitch / Rate);
        wave = noise;
        break;
    }
    const float rise = layer.attack > 0 ? std::min(1.f, time / layer.attack) : 1;
    const float end = std::min(1.f, (1 - share) * 20);  // no click when it stops
    sound[start + i] += wave * layer.volume * rise * end * std::exp(-Fading * share);
  }
}

}  // namespace

float SoundClip::Seconds() const {
  float seconds = 0;
  for (const Layer& layer : layers) seconds = std::max(seconds, layer.delay + layer.seconds);
  return seconds;
}

std::vector<std::int16_t> SoundClip::Samples() const {
  std::vector<float> sound(static_cast<std::size_t>(Seconds() * Rate) + 1);
  for (const Layer& layer : layers) Mix(layer, sound);
  std::vector<std::int16_t> samples;
  samples.reserve(sound.size());
  for (const float value : sound) samples.push_back(static_cast<std::int16_t>(std::tanh(value) * 32000));
  return samples;
}
