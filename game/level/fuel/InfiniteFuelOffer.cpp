#include "game/level/fuel/InfiniteFuelOffer.h"

#include "game/basics/core/GameProperties.h"
#include "game/basics/ui/GameScreen.h"

namespace {

constexpr int RefuelsBetweenOffers = 3;

class InfiniteFuelSpecialOfferEventsControllerImpl final : public InfiniteFuelSpecialOfferEventsController {
 public:
  InfiniteFuelSpecialOfferEventsControllerImpl(CustomGameScreenReferenceHolder& screen, GameProperties& properties)
      : plus_(*screen.fuel->button), properties_(properties) {}
  void DisablePlusButton() override { plus_.Object().SetActive(false); }
  void TryEnablePlusBtn() override { plus_.Object().SetActive(plus_.OnClick.HasSubscribers()); }
  void Refueled() override { properties_.RefuelCount.Set((properties_.RefuelCount() + 1) % RefuelsBetweenOffers); }

 private:
  Button& plus_;
  GameProperties& properties_;
};

}  // namespace

void BindInfiniteFuelSpecialOffer(Container& container) {
  container.Single<InfiniteFuelSpecialOfferEventsControllerImpl>().As<InfiniteFuelSpecialOfferEventsController>();
}
