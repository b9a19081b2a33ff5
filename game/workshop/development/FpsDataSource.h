#pragma once
#include <cstdint>
#include <vector>

/// Pictures a second over a stretch of play, in windows of pictures, for who measures a scene. The rates that a
/// developer sees feed it.
class FpsDataSource {
 public:
  struct Settings {
    int frameRange = 30;     // pictures in a window
    int lowestFpsCount = 3;  // of the slowest of each window, for their average
    int thresholdFps = 30;   // what is slower counts as dropped
    int framesToSettle = 5;  // after a start or a pause, before slow pictures are counted
  };
  explicit FpsDataSource(Settings settings) : settings_(settings) {}

  void Add(int rate);
  /// The game has stood still: a slow picture after that is nobody's fault.
  void Pause() { toSettle_ = settings_.framesToSettle; }

  int AverageFps() const { return all_.Average(); }
  int LowestAverageFps() const { return slowest_.Average(); }
  int LowestFps() const { return lowestFps_; }  // -1: none yet
  int FramesDropCount() const { return framesDropCount_; }
  int LowestFpsCount() const { return settings_.lowestFpsCount; }
  /// From the next window on.
  void SetLowestFpsCount(int count) { settings_.lowestFpsCount = count; }

  /// From here to the stop, over whole windows: the last one weighs as much as all before it. -1 when there was none.
  /// Calls must take turns: std::logic_error.
  void StartIdleMeasuring();
  int StopIdleMeasuring();

 private:
  struct Sum {
    std::int64_t sum = 0, count = 0;
    void Add(int rate) { sum += rate, ++count; }
    int Average() const { return count == 0 ? 0 : static_cast<int>(sum / count); }
  };
  void CountWindow();

  Settings settings_;
  std::vector<int> window_;
  Sum all_, slowest_;
  int toSettle_ = settings_.framesToSettle;
  int lowestFps_ = -1, framesDropCount_ = 0;
  int averageIdleFps_ = -1;
  bool isMeasuring_ = false;
};
