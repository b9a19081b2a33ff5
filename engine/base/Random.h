#pragma once
#include <cstdint>
#include <glm/gtc/quaternion.hpp>
#include <glm/vec3.hpp>
#include <span>
#include <utility>

/// The one source of chance of a run; the same seed gives the same play. Main thread only.
class Random {
 public:
  explicit Random(std::uint64_t seed = 1) : state_(seed * 0x9E3779B97F4A7C15ull + 0x632BE59BD9B4E019ull) {}
  Random(const Random&) = delete;

  /// A whole number from `low` up to, not including, `high`. An empty range gives `low`.
  int Range(int low, int high) {
    if (high <= low) return low;
    const auto span = static_cast<std::uint64_t>(static_cast<std::int64_t>(high) - low);
    return static_cast<int>(low + static_cast<std::int64_t>((Next() >> 32) * span >> 32));
  }
  /// From `low` to `high`, both possible.
  float Range(float low, float high) { return low + (high - low) * Value(); }
  /// From 0 to 1.
  float Value() { return static_cast<float>(Next() >> 40) / static_cast<float>((1 << 24) - 1); }

  glm::vec3 OnUnitSphere();
  glm::vec3 InsideUnitSphere();
  glm::quat Rotation();

  /// Fisher and Yates, from the end.
  template <class T>
  void Shuffle(std::span<T> values) {
    for (int n = static_cast<int>(values.size()); n > 1; --n) {
      std::swap(values[static_cast<std::size_t>(n - 1)], values[static_cast<std::size_t>(Range(0, n))]);
    }
  }

 private:
  std::uint64_t Next() {  // splitmix64
    std::uint64_t z = (state_ += 0x9E3779B97F4A7C15ull);
    z = (z ^ (z >> 30)) * 0xBF58476D1CE4E5B9ull;
    z = (z ^ (z >> 27)) * 0x94D049BB133111EBull;
    return z ^ (z >> 31);
  }
  std::uint64_t state_;
};
