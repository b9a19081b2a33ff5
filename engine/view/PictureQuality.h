#pragma once

/// How much a picture may cost, in levels from 0 (plain) to 5 (all), and how fast pictures come.
class PictureQuality {
 public:
  static constexpr int Highest = 5;

  virtual ~PictureQuality() = default;
  virtual int Level() const = 0;
  virtual void SetLevel(int level) = 0;
  /// Seconds from one picture to the next, smoothed over the last ones.
  virtual float SmoothedFrameTime() const = 0;
};
