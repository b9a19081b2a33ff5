#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "game/basics/payment/TicketsButton.h"

enum class BonusLevelButtonCartType { QuickPurchasePopup, Shop };

/// The way into the next bonus level: free for the first time, then once a day and after a visit that was cut off, else
/// for an ad or a ticket. Any screen may have one, template shop/bonusLevel. It isn't there while no bonus world is.
class BonusLevelButtonHelper final : public Component {
 public:
  explicit BonusLevelButtonHelper(Lazy<class BonusLevelEntry> entry) : entry_(entry) {}

  Ref<TicketsButton> bonusLevelButton;
  BonusLevelButtonCartType cartType = BonusLevelButtonCartType::QuickPurchasePopup;
  FIELDS(bonusLevelButton, cartType)

  /// Just before the player leaves, with what was paid. Screens that are open then are open again afterwards.
  Event<Currency> OnLeaving;

  void OnWake() override;
  void OnEnable() override;

 private:
  Lazy<BonusLevelEntry> entry_;
  Subscriptions subscriptions_;
};

/// What these buttons do.
class BonusLevelEntry {
 public:
  virtual ~BonusLevelEntry() = default;
  virtual bool IsThere() const = 0;
  virtual bool IsFree() const = 0;
  /// It is paid for: the player goes.
  virtual void Enter(BonusLevelButtonHelper& button, Currency paid) = 0;
};
void BindBonusLevelEntry(Container& container);
