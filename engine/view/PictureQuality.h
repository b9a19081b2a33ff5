#pragma once

/// How much a picture may cost, in levels from 0 (plain) to 5 (all), and how fast pictures come.
class PictureQuality {
 public:
  static constexpr int Highest = 5;

  virtual ~PictureQuality() = default;
  virtual int Level() const = 0;
  /// A lower level holds at once. A higher one counts at once, but what is dear to change comes with the next scene.
  virtual void SetLevel(int level) = 0;
  /// Seconds from one picture to the next, smoothed over the last ones.
  virtual float SmoothedFrameTime() const = 0;
  virtual void SceneBegins() {}
};
