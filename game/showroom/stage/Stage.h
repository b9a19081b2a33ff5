#pragma once
#include "engine/base/Event.h"
#include "engine/content/Content.h"
#include "game/basics/core/StartOptions.h"
#include "game/basics/payment/Payment.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/basics/ui/Splash.h"
#include "game/basics/ui/SubContainer.h"
#include "game/showroom/kit/Kit.h"
#include "game/showroom/kit/ScreenProperties.h"
#include "game/showroom/stage/Exhibits.h"

namespace Kit {

/// Shows the screen that the program was started with over the level, and follows its exits. Each time it is made anew;
/// one that nothing leads away from comes again. Whoever looks has no time to play levels or to wait for days: both are
/// pretended. No window of the game comes by itself meanwhile.
class Stage final : public Component, public Owner, public Occupation {
 public:
  Stage(Content& content, StartOptions& start, ScreenProperties& properties, LevelReward& reward, Clock& clock,
        Lazy<Payment> payment, Lazy<Splash> splash)
      : content_(content), start_(start), properties_(properties), clock_(clock), payment_(payment), splash_(splash) {
    levelReward = reward;
  }

  void OnWake() override;
  void OnUpdate() override;
  void OnAfterFrame() override;
  void GoTo(std::string_view exhibit) override;
  bool IsGoingOn() const override { return true; }

 private:
  void BeginANewDay();
  void Open();
  void Leave();

  Content& content_;
  StartOptions& start_;
  ScreenProperties& properties_;
  Clock& clock_;
  Lazy<Payment> payment_;
  Lazy<Splash> splash_;
  std::vector<const Exhibit*> way_;   // to the one that is shown
  std::vector<const Exhibit*> next_;  // the last one comes first
  bool isArrival_ = false;            // not a return from a screen that was opened here
  SubContainer part_;
  bool isOver_ = false;
  Subscriptions subscriptions_;
};

}  // namespace Kit
