#pragma once
#include <functional>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/payment/Price.h"

/// The one way to pay. Whoever sells says what it costs and what the player gets; nobody else takes from the wallet.
///
///   payment_.Pay(Price::Gems(25), [this] { garage_.Unlock(body_); });
///
/// Most screens need no more than a button that does it: see PriceButton and TicketsButton.
///
/// What is paid for is given in the same moment and saved with its payment, so a crash keeps both or neither. An ad and
/// the store answer later; until then the scene stays, so what `grant` uses is there. Everything is paid once, whatever
/// is pressed meanwhile.
class Payment {
 public:
  virtual ~Payment() = default;

  enum class Obstacle { None, TooLittle, NoAd, StoreIsClosed, Busy };
  /// Why this cannot be paid now.
  virtual Obstacle WhyNot(const Price& price) const = 0;
  bool CanPay(const Price& price) const { return WhyNot(price) == Obstacle::None; }
  /// `otherwise` runs when it came to nothing: too little, an ad that was closed early, a purchase called off.
  virtual void Pay(Price price, std::function<void()> grant, std::function<void()> otherwise = nullptr) = 0;

  /// Other things can be paid than before: whoever shows prices looks again.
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
