#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"

class InterstitialAnnouncerReferenceHolder final : public Component {
 public:
  Ref<Label> timerText, rewardText;
  Ref<SceneObject> thanks;  // in place of the timer
  Ref<SceneObject> coin;    // where the coins fly from
  Ref<Slider> progress;
  Ref<Panel> progressFill;
  FIELDS(timerText, rewardText, thanks, coin, progress, progressFill)
};

/// The notice over the level: how soon the ad comes and what it pays.
class InterstitialAnnouncer {
 public:
  virtual ~InterstitialAnnouncer() = default;
  /// `reward`: coins.
  virtual void Show(float reward) = 0;
  /// `progress`: of the time that has passed, from 0 to 1.
  virtual void ShowTime(float secondsLeft, float progress) = 0;
  /// The time is over.
  virtual void ShowThanks() = 0;
  /// From the notice to their counter.
  virtual void ThrowCoins() = 0;
  virtual void Hide() = 0;
};
void BindInterstitialAnnouncer(Container& container);
