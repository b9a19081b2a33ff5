#include "game/wardrobe/garage/GarageShopTutorial.h"

#include "game/basics/core/RoutineHosts.h"
#include "game/level/ground/TutorialCameraFocus.h"
#include "game/level/ground/TutorialPath.h"
#include "game/level/hints/TutorialScreen.h"
#include "game/level/tutorials/GuideProperties.h"
#include "game/level/tutorials/TutorialFTUE.h"
#include "game/level/upgrades/UpgradeScreen.h"
#include "game/wardrobe/carshop/CarShopBodyDatabase.h"
#include "game/wardrobe/carshop/CarShopScreenEventController.h"
#include "game/wardrobe/garage/GarageScreen.h"

namespace {

constexpr double GarageSettles = 0.5;  // seconds

class GarageShopTutorialImpl final : public GarageShopTutorial, public Initializable {
 public:
  GarageShopTutorialImpl(GuideProperties& properties, CarShopBodyDatabase& bodies, CarShopScreenEventController& shop,
                         GarageShopEventsController& garage, TutorialFTUE& firstGuide,
                         UpgradeScreenController& upgrades, TutorialPathController& path, TutorialCameraFocus& focus,
                         TutorialScreenController& tutorial, WaitingView& waiting)
      : properties_(properties),
        bodies_(bodies),
        shop_(shop),
        garage_(garage),
        firstGuide_(firstGuide),
        upgrades_(upgrades),
        path_(path),
        focus_(focus),
        tutorial_(tutorial),
        waiting_(waiting) {}

  void Initialize() override {
    const int status = properties_.GarageTutorialStatus();
    if (status == static_cast<int>(GarageTutorialStatus::Default)) {
      if (!EndIfBought()) waiting_.StartRoutine(Guide());
    } else if (status != static_cast<int>(GarageTutorialStatus::Done)) {
      return properties_.GarageTutorialStatus.Set(static_cast<int>(GarageTutorialStatus::Skip));
    }
    bodies_.SetFreeBody();
  }

 private:
  /// For good, once the player has the body.
  bool EndIfBought() {
    if (!bodies_.TutorialBodyBought()) return false;
    properties_.GarageTutorialStatus.Set(static_cast<int>(GarageTutorialStatus::Done));
    return true;
  }

  Routine Guide() {
    co_await Until([this] { return firstGuide_.IsPassed(); });
    subscriptions_.On(upgrades_.OnScreenHidden, [this] {
      subscriptions_.Off(upgrades_.OnScreenHidden);
      if (!EndIfBought()) LeadToGarage();
    });
  }

  void LeadToGarage() {
    path_.PathToGarage();
    focus_.FocusOnGarage();
    subscriptions_.On(garage_.OnScreenShown, [this] {
      subscriptions_.Off(garage_.OnScreenShown);
      path_.RemovePathTo(DestinationPriority::Garage);
      focus_.HideTutorial(DestinationPriority::Garage);  // whichever way the player has come
      waiting_.StartRoutine(ShowBody());
    });
  }

  /// One thing can be touched: the cell of the free body.
  Routine ShowBody() {
    tutorial_.ShowBlockPanel();
    co_await Seconds(GarageSettles);
    CarShopProductController* cell = shop_.TutorialBody();
    if (!cell || bodies_.TutorialBodyBought()) {
      tutorial_.HideBlockPanel();
      co_return;
    }
    cell->Object().Parent()->Get<ListLayout>()->SetEnabled(false);  // the others stay where they are
    Rect& element = *cell->Object().Get<Rect>();
    tutorial_.ShowElement(element);
    tutorial_.ShowCursor(element);  // at its button most of the hand would lie below the display
    subscriptions_.On(cell->OnTryClickedEvent, [this, cell] { End(*cell); });
    subscriptions_.On(cell->buyButton->Object().Get<Button>()->OnClick, [this, cell] { End(*cell); });
  }

  void End(CarShopProductController& cell) {
    subscriptions_.Off(cell.OnTryClickedEvent);
    subscriptions_.Off(cell.buyButton->Object().Get<Button>()->OnClick);
    tutorial_.HideCursor();
    tutorial_.HideElement(*cell.Object().Get<Rect>());
    tutorial_.HideBlockPanel();
    cell.Object().Parent()->Get<ListLayout>()->SetEnabled(true);
  }

  GuideProperties& properties_;
  CarShopBodyDatabase& bodies_;
  CarShopScreenEventController& shop_;
  GarageShopEventsController& garage_;
  TutorialFTUE& firstGuide_;
  UpgradeScreenController& upgrades_;
  TutorialPathController& path_;
  TutorialCameraFocus& focus_;
  TutorialScreenController& tutorial_;
  WaitingView& waiting_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindGarageShopTutorial(Container& container) {
  container.Single<GarageShopTutorialImpl>().As<GarageShopTutorial>();
}
