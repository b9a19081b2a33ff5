#pragma once
#include <functional>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"
#include "game/basics/core/Currency.h"

/// The wallet. Every amount is in the player's balance at once; the number on the display runs up to it in two seconds.
class CounterWait {
 public:
  virtual ~CounterWait() = default;
  // At once, with the amount, below 0 when it was spent. Tickets that come while their number still runs up are told of
  // by OnBalanceChanged alone.
  Event<float> OnCoinsValueChanged, OnGemsValueChanged, OnTicketValueChanged;
  Event<> OnBalanceChanged;  // of any of the three

  virtual void IncreaseMoney(float value) = 0;
  virtual void IncreaseDiamonds(float value) = 0;
  virtual void IncreaseTickets(float value) = 0;

  virtual float Balance(Currency currency) const = 0;
  /// For Payment, which everybody else asks. `grant` runs before the events go out. False, and nothing has happened,
  /// when there is less.
  virtual bool TrySpend(Currency currency, float value, const std::function<void()>& grant) = 0;
};
void BindCounterWait(Container& container);

/// Lends the counters at the top of the display to popups, so that their numbers stay in sight: a popup has a place of
/// 1080 x 160 at its upper edge for them. Each popup gives back what it took, in any order.
class CountersParentingController {
 public:
  virtual ~CountersParentingController() = default;
  virtual void SetDefaultParentDiamondCounter(SceneObject& parent) = 0;
  virtual void SetDefaultParentCoinCounter(SceneObject& parent) = 0;
  virtual void SetDefaultParentTicketCounter(SceneObject& parent) = 0;
  virtual void SetParentTicketCounter(SceneObject& parent) = 0;
  virtual void SetParentDiamondCounter(SceneObject& parent) = 0;
  virtual void SetParentCoinCounter(SceneObject& parent) = 0;
};
void BindCountersParentingController(Container& container);
