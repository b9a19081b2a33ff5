#include "game/workshop/development/FpsDataSource.h"

#include <algorithm>
#include <stdexcept>

void FpsDataSource::Add(int rate) {
  if (toSettle_ > 0) --toSettle_;
  window_.push_back(rate);
  if (static_cast<int>(window_.size()) < settings_.frameRange) return;
  CountWindow();
  window_.clear();
}

void FpsDataSource::CountWindow() {
  std::sort(window_.begin(), window_.end());
  Sum window;
  for (int i = 0; const int rate : window_) {
    all_.Add(rate);
    window.Add(rate);
    if (i++ < settings_.lowestFpsCount) slowest_.Add(rate);
    if (toSettle_ == 0 && rate < settings_.thresholdFps) ++framesDropCount_;
  }
  if (isMeasuring_) averageIdleFps_ = averageIdleFps_ < 0 ? window.Average() : (averageIdleFps_ + window.Average()) / 2;
  if (toSettle_ == 0 && (lowestFps_ < 0 || window_.front() < lowestFps_)) lowestFps_ = window_.front();
}

void FpsDataSource::StartIdleMeasuring() {
  if (isMeasuring_) throw std::logic_error("The frame rate is being measured already");
  isMeasuring_ = true;
}
int FpsDataSource::StopIdleMeasuring() {
  if (!isMeasuring_) throw std::logic_error("The frame rate was not being measured");
  isMeasuring_ = false;
  return std::exchange(averageIdleFps_, -1);
}
