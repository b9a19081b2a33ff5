#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Says when an interstitial is due: after so many seconds of play, or of play without a touch. Every ad that was shown
/// or failed starts both counts again.
class InterstitialPacing {
 public:
  virtual ~InterstitialPacing() = default;
  // Both are raised each second until an ad comes.
  Event<> OnInterstitialsShouldToBeShown;  // after a long time of play
  Event<> OnInterstitialsToBeShown;        // nobody touches the screen
  Event<> OnIdleInterstitialReset;         // each frame with a finger on the screen
  /// The next one comes after this part of the usual time: 1, or 2 for half of it.
  virtual void UpdateCapCoefficient(float coefficient) = 0;
  /// Neither kind comes before so many seconds, until the next ad.
  virtual void SetNextInterCap(int seconds) = 0;
};
void BindInterstitialPacing(Container& container);
