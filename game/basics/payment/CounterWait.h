#pragma once
#include <functional>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/Currency.h"

/// The wallet. Every amount is in the player's balance at once; the number on the display runs up to it in two seconds.
class CounterWait {
 public:
  virtual ~CounterWait() = default;
  // At once, with the amount, below 0 when it was spent. Tickets that come while their number still runs up are told of
  // by OnBalanceChanged alone.
  Event<double> OnCoinsValueChanged, OnGemsValueChanged, OnTicketValueChanged;
  Event<> OnBalanceChanged;  // of any of the three

  virtual void IncreaseMoney(double value) = 0;
  virtual void IncreaseDiamonds(double value) = 0;
  virtual void IncreaseTickets(double value) = 0;

  virtual double Balance(Currency currency) const = 0;
  /// For Payment, which everybody else asks. `grant` runs before the events go out. False, and nothing has happened,
  /// when there is less.
  virtual bool TrySpend(Currency currency, double value, const std::function<void()>& grant) = 0;
};
void BindCounterWait(Container& container);
