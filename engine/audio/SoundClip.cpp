#include "engine/audio/SoundClip.h"

#include <algorithm>
#include <cmath>
#include <numbers>

#include "engine/audio/Speaker.h"
#include "engine/base/Random.h"

namespace {

constexpr float Rate = Speaker::SampleRate;
constexpr float Fading = 5;          // e-folds over a layer's length
constexpr float SeamSeconds = 0.2f;  // in which the end of a loop runs into its beginning

/// How loud a layer is after this share of its time.
float Envelope(const SoundClip::Layer& layer, float share) {
  const float rise = layer.attack > 0 ? std::min(1.f, share * layer.seconds / layer.attack) : 1;
  const float end = std::min(1.f, (1 - share) * 20);  // no click when it stops
  return rise * end * std::exp(-Fading * share);
}

void Mix(const SoundClip::Layer& layer, bool loops, std::vector<float>& sound) {
  Random random(7);
  const auto start = static_cast<std::size_t>(layer.delay * Rate);
  const auto length = loops ? sound.size() : static_cast<std::size_t>(layer.seconds * Rate);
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
    sound[start + i] += wave * layer.volume * (loops ? 1 : Envelope(layer, share));
  }
}

/// What is longer than the loop is blended over its beginning, equally loud all the way.
void JoinEnds(std::vector<float>& sound, std::size_t length) {
  const std::size_t seam = sound.size() - length;
  for (std::size_t i = 0; i < seam; ++i) {
    const float share = static_cast<float>(i) / static_cast<float>(seam);
    sound[i] = sound[i] * std::sqrt(share) + sound[length + i] * std::sqrt(1 - share);
  }
  sound.resize(length);
}

}  // namespace

float SoundClip::Seconds() const {
  float seconds = 0;
  for (const Layer& layer : layers) seconds = std::max(seconds, layer.delay + layer.seconds);
  return seconds;
}

std::vector<std::int16_t> SoundClip::Samples() const {
  const auto length = static_cast<std::size_t>(Seconds() * Rate) + 1;
  std::vector<float> sound(length + (loops ? static_cast<std::size_t>(SeamSeconds * Rate) : 0));
  for (const Layer& layer : layers) Mix(layer, loops, sound);
  if (loops) JoinEnds(sound, length);
  std::vector<std::int16_t> samples;
  samples.reserve(sound.size());
  for (const float value : sound) samples.push_back(static_cast<std::int16_t>(std::tanh(value) * 32000));
  return samples;
}
