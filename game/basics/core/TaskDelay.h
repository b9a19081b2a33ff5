#pragma once
#include <algorithm>
#include <cmath>

/// Seconds until something outside is asked again that has failed so many times: twice as long each time, up to 64.
inline double TaskDelay(int failures) {
  return std::exp2(std::min(6, failures));
}
