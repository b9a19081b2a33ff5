#pragma once
#include <gtest/gtest.h>

#include <chrono>
#include <cstdlib>
#include <vector>

#include "engine/base/Random.h"
#include "engine/base/Ref.h"

/// A stress test does anything at any moment, also from inside callbacks. It goes on for STRESS_SECONDS (half a second
/// when that isn't set) and is the same each time, so that a failure comes back.
class Stress {
 public:
  bool GoesOn() const { return !testing::Test::HasFailure() && std::chrono::steady_clock::now() < end_; }

  bool OneIn(int count) { return random.Range(0, count) == 0; }
  template <class T>
  T* Any(std::vector<T>& of) {
    return of.empty() ? nullptr : &of[static_cast<std::size_t>(random.Range(0, static_cast<int>(of.size())))];
  }
  template <class T>
  T* Any(std::vector<Ref<T>>& of) {
    Ref<T>* any = Any<Ref<T>>(of);
    return any ? any->Get() : nullptr;
  }
  /// `act` for a callback that happens: now and then, and not without end.
  template <class Act>
  void Maybe(const Act& act) {
    if (isOver || depth_ == 4 || !OneIn(6)) return;
    ++depth_;
    act();
    --depth_;
  }

  Random random;
  bool isOver = false;  // all ends: nothing new begins

 private:
  static double Seconds() {
    const char* text = std::getenv("STRESS_SECONDS");
    return text ? std::atof(text) : 0.5;
  }
  std::chrono::steady_clock::time_point end_ =
      std::chrono::steady_clock::now() +
      std::chrono::duration_cast<std::chrono::steady_clock::duration>(std::chrono::duration<double>(Seconds()));
  int depth_ = 0;
};
