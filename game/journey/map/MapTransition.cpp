#include "game/journey/map/MapTransition.h"

#include "game/basics/core/RoutineHosts.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/journey/map/MapBlind.h"
#include "game/journey/map/MapChangerStart.h"
#include "game/level/camera/CameraFollow.h"
#include "game/level/island/IslandTriggers.h"

namespace {

class MapTransitionControllerImpl final : public MapTransitionController, public Occupation, public Initializable {
 public:
  MapTransitionControllerImpl(MapTransitionSettings& settings, MapBlindView& blind, MapChangerStart& map,
                              WaitingView& waiting, MapCollider& spot, CameraFollow& camera)
      : settings_(settings), blind_(blind), map_(map), waiting_(waiting), spot_(spot), camera_(camera) {}

  void Initialize() override {
    subscriptions_.On(spot_.OnCharacterEnter, [this] { ShowMap(); });
  }

  bool IsGoingOn() const override { return isOpen_; }
  void ShowMap() override {
    if (!std::exchange(isOpen_, true)) waiting_.StartRoutine(Open());
  }

 private:
  Routine Open() {
    camera_.SetMapTransition(true);
    co_await blind_.ShowBlind();
    map_.Show();
    mapSubscriptions_.On(map_.GetMapSceneController().OnHidden, [this] { waiting_.StartRoutine(Close()); });
    ShowIsland(false);
    OnMapShownEvent.Raise();
  }
  Routine Close() {
    mapSubscriptions_.Clear();
    map_.Hide();
    ShowIsland(true);
    camera_.SetMapTransition(false);
    co_await blind_.HideBlind();
    isOpen_ = false;
    OnMapHiddenEvent.Raise();
  }
  void ShowIsland(bool shown) {
    for (const auto& object : settings_.toolsObjects) object->SetActive(shown);
  }

  MapTransitionSettings& settings_;
  MapBlindView& blind_;
  MapChangerStart& map_;
  WaitingView& waiting_;
  MapCollider& spot_;
  CameraFollow& camera_;
  bool isOpen_ = false;
  Subscriptions subscriptions_, mapSubscriptions_;
};

}  // namespace

void BindMapTransitionController(Container& container) {
  container.Single<MapTransitionControllerImpl>().As<MapTransitionController, Occupation>();
}
