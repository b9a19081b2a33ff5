#pragma once
#include <functional>
#include <string>
#include <type_traits>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/payment/Price.h"
#include "game/basics/services/Goods.h"

/// What the player has paid, as analytics want to know it.
struct Receipt {
  Currency currency = Currency::Nothing;
  double amount = 0;  // coins, gems or tickets
  std::string text;   // as the tag said: 25, $4.99
};

/// Gives what has been paid for: any function that takes the receipt, or nothing.
///
/// What is paid with money is given as goods, which are kept until the store has answered, whatever happens meanwhile.
/// The function then only shows it: it doesn't run when the answer comes too late for that.
///
///   button.Sell(Price::Money(IAPProduct::CarBodyVip, soldAt), {{Good::Body(12)}, [this] { Celebrate(); }});
class Grant {
 public:
  Grant() = default;
  Grant(::Goods goods, Grant shown = {}) : goods_(std::move(goods)), give_(std::move(shown.give_)) {}
  template <class Give>
  requires(!std::is_same_v<Give, Grant> && (std::is_invocable_v<Give&, const Receipt&> || std::is_invocable_v<Give&>))
      Grant(Give give) {
    if constexpr (std::is_invocable_v<Give&, const Receipt&>) {
      give_ = std::move(give);
    } else {
      give_ = [give = std::move(give)](const Receipt&) mutable { give(); };
    }
  }
  const ::Goods& Goods() const { return goods_; }
  void operator()(const Receipt& receipt) const {
    if (give_) give_(receipt);
  }

 private:
  ::Goods goods_;
  std::function<void(const Receipt&)> give_;
};

/// The one way to pay. Whoever sells says what it costs and what the player gets; nobody else takes from the wallet.
///
///   payment_.Pay(Price::Gems(25), [this] { garage_.Unlock(body_); });
///
/// Most screens need no more than a button that does it: see PriceButton and TicketsButton.
///
/// What is paid for is given in the same moment, before anyone hears of the payment, and saved with it: a crash keeps
/// both or neither. An ad and the store answer later; until then the scene stays, so what `grant` uses is there. Goods
/// that were paid with money come at the next start, if the game ended before. Everything is paid once, whatever is
/// pressed meanwhile.
class Payment {
 public:
  virtual ~Payment() = default;

  enum class Obstacle { None, TooLittle, NoAd, StoreIsClosed, Busy };
  /// Why this cannot be paid now.
  virtual Obstacle WhyNot(const Price& price) const = 0;
  bool CanPay(const Price& price) const { return WhyNot(price) == Obstacle::None; }
  /// An ad or the store keeps the player waiting. A window that would go by itself stays: who wants what it offers has
  /// all the time that this takes.
  bool IsBusy() const { return WhyNot(Price::Ad({})) == Obstacle::Busy; }
  /// `otherwise` runs when it came to nothing: too little, an ad that was closed early, a purchase called off.
  virtual void Pay(Price price, Grant grant, std::function<void()> otherwise = nullptr) = 0;
  /// As the player reads it.
  virtual std::string Text(const Price& price, PriceForm form = PriceForm::Sign) const = 0;

  /// Other things can be paid than before, or an ad or the store has begun or ceased to keep the player waiting:
  /// whoever shows prices looks again.
  Event<> OnChanged;

  /// The player has too little and wants more: whoever sells this currency opens.
  Event<> OnMoreCoinsWanted, OnMoreGemsWanted, OnMoreTicketsWanted;
  /// False while nobody sells it.
  bool SellsMore(Currency currency) const;
  void AskForMore(Currency currency) const;

 private:
  const Event<>* MoreWanted(Currency currency) const;
};
void BindPayment(Container& container);
