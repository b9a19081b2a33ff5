#pragma once
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"

class OfferProperties;

/// The hour for which the offer of all boosters stands once the player has seen it. It runs on while the game is
/// closed.
class OfferHour final {
 public:
  explicit OfferHour(OfferProperties& properties) : properties_(properties) {}
  OfferHour(const OfferHour&) = delete;

  /// Unless it runs already.
  void Start();
  /// 0 while none runs. Never more than an hour, whatever becomes of the clock.
  int SecondsLeft() const;

 private:
  static constexpr double Seconds = 3600;
  OfferProperties& properties_;
};

/// Its label says what is left of the hour.
class OfferHourText final : public Component {
 public:
  explicit OfferHourText(Lazy<OfferHour> hour) : hour_(hour) {}
  void OnUpdate() override;

 private:
  Lazy<OfferHour> hour_;
  int shown_ = -1;  // seconds
};

/// The button on the display that leads back to the offer.
class SpecialOfferButtonReferenceHolder final : public Component {
 public:
  Ref<Button> button;
  FIELDS(button)
};

/// Shows it while the hour runs. When that is over, the offer comes once more.
void BindSpecialOfferButtonController(Container& container);
