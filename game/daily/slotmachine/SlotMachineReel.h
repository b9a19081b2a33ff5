#pragma once
#include <string_view>
#include <vector>

#include "engine/base/Tween.h"
#include "engine/content/Fields.h"
#include "engine/ui/Graphics.h"
#include "game/basics/sounds/AudioHandler.h"

/// One reel: the pictures below its object pass the window from above, in a blur at first, then ever slower.
class SlotMachineReel final : public Component {
 public:
  static constexpr int Count = 3;

  SlotMachineReel(Tweens& tweens, Lazy<AudioHandler> audio) : tweens_(tweens), audio_(audio) {}

  int number = 0;  // from the left: each stops a little later than the one before, the last one ticks
  int shown = 0;   // the picture in the window
  FIELDS(number, shown)
  RULES(number >= 0 && number < Count)

  /// Stops on the picture of this name.
  void Spin(std::string_view name);
  bool IsSpinning() const { return tweens_.IsRunning(turning_); }

  void OnWake() override;

 private:
  /// `at`: which picture is in the window, with the share by which it has passed. `blur` from 0 to 1.
  void Show(float at, float blur);

  Tweens& tweens_;
  Lazy<AudioHandler> audio_;
  std::vector<Image*> pictures_;
  TweenId turning_;
};
