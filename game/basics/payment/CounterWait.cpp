#include "game/basics/payment/CounterWait.h"

#include "game/basics/core/Player.h"
#include "game/basics/ui/Counters.h"

namespace {

class CounterWaitImpl final : public CounterWait {
 public:
  CounterWaitImpl(RunningCounters& counters, Player& properties) : counters_(counters), properties_(properties) {}

  void IncreaseMoney(double value) override {
    Change(Currency::Coins, value);
    OnCoinsValueChanged.Raise(value);
    OnBalanceChanged.Raise();
  }
  void IncreaseDiamonds(double value) override {
    Change(Currency::Gems, value);
    OnGemsValueChanged.Raise(value);
    OnBalanceChanged.Raise();
  }
  void IncreaseTickets(double value) override {
    if (Change(Currency::Tickets, value)) OnTicketValueChanged.Raise(value);
    OnBalanceChanged.Raise();
  }
  double Balance(Currency currency) const override {
    const Player::Amount* amount = AmountOf(currency);
    return amount ? (*amount)() : 0;
  }
  bool TrySpend(Currency currency, double value, const std::function<void()>& grant) override {
    if (value > Balance(currency)) return false;
    if (currency == Currency::Tickets) {
      properties_.TicketsAmount.Set(properties_.TicketsAmount() - value);
      counters_.Set(currency);  // too few to run down
    } else {
      Change(currency, -value);
    }
    grant();
    if (currency == Currency::Tickets) OnTicketValueChanged.Raise(-value);
    OnBalanceChanged.Raise();
    return true;
  }

 private:
  /// True when the number on the display has begun to run.
  bool Change(Currency currency, double value) {
    Player::Amount* amount = AmountOf(currency);
    if (!amount) return false;
    amount->Set((*amount)() + value);
    return counters_.Run(currency, value);
  }
  Player::Amount* AmountOf(Currency currency) const {
    if (currency == Currency::Coins) return &properties_.MoneyAmount;
    if (currency == Currency::Gems) return &properties_.DiamondAmount;
    if (currency == Currency::Tickets) return &properties_.TicketsAmount;
    return nullptr;
  }

  RunningCounters& counters_;
  Player& properties_;
};

}  // namespace

void BindCounterWait(Container& container) {
  container.Single<CounterWaitImpl>().As<CounterWait>();
}
