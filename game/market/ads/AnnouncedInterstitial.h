#pragma once
#include <functional>
#include <string>

#include "engine/compose/Container.h"

/// What a screen that opens does to an announcement: calls it off, or nothing.
enum class WindowBehaviour { Close, Ignore };

struct InterstitialShowResult {
  bool success = false;      // the ad was shown and the coins are paid
  bool wasCanceled = false;  // during the countdown
};

/// Announces an interstitial five seconds ahead, shows it, and pays coins for it. One at a time.
class RewardedInterstitialHandler {
 public:
  virtual ~RewardedInterstitialHandler() = default;
  /// The announcement's number; 0 when none can be made now, and `ended` is never called.
  virtual int ShowInterstitial(std::string placement, WindowBehaviour behaviour,
                               std::function<void(InterstitialShowResult)> ended) = 0;
  /// Counts only until the ad is asked for.
  virtual void Cancel(int announcement) = 0;
};
void BindRewardedInterstitialHandler(Container& container);
