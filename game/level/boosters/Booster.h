#pragma once
#include "engine/base/Event.h"
#include "game/basics/core/BoosterType.h"

/// One booster: it runs for some seconds of play, or is owned for good.
class Booster {
 public:
  /// Seconds that it runs at first, and that a continuation adds.
  Booster(BoosterType type, float secondsStart, float secondsAfterContinue)
      : SecondsStart(secondsStart),
        SecondsAfterContinue(secondsAfterContinue),
        type_(type),
        secondsLeft_(secondsStart) {}
  /// For good. What changes or counts its time throws std::logic_error.
  explicit Booster(BoosterType type) : Booster(type, 0, 0) { isPermanent_ = isActive_ = true; }
  Booster(const Booster&) = delete;

  const float SecondsStart, SecondsAfterContinue;

  Event<Booster&> StartBoosterEvent;
  Event<Booster&> EndBoosterEvent;
  Event<Booster&> TimeEndBoosterEvent;  // again in each frame in which it counts at or below 0
  Event<float> OnSecondsChanged;

  BoosterType CurrentType() const { return type_; }
  float CurrentTimeLeft() const { return secondsLeft_; }
  bool IsActive() const { return isActive_; }
  bool IsContinue() const { return isContinue_; }  // somebody has paid for more

  void StartBooster();
  void SetTime(float seconds);
  void AddTime(float seconds) { SetTime(secondsLeft_ + seconds); }
  void AddSecondsAfterContinue();
  /// So many seconds of play have passed.
  void Tick(float seconds);
  /// Its time stands still, whatever the others do.
  void SetPause(bool isPaused);
  /// It has ended: whoever listened to it is forgotten.
  void Deactivate();

 private:
  void RequireTimed() const;
  BoosterType type_;
  float secondsLeft_;
  bool isPermanent_ = false;
  bool isActive_ = false;
  bool isContinue_ = false;
  bool isPaused_ = false;
};
