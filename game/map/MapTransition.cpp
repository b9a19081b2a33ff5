#include "game/map/MapTransition.h"

#include "game/camera/CameraFollow.h"
#include "game/island/IslandTriggers.h"
#include "game/map/MapChangerStart.h"

namespace {

class MapTransitionControllerImpl final : public MapTransitionController, public Initializable {
 public:
  MapTransitionControllerImpl(MapChangerStart& map, MapCollider& spot, CameraFollow& camera)
      : map_(map), spot_(spot), camera_(camera) {}

  void Initialize() override {
    subscriptions_.On(spot_.OnCharacterEnter, [this] { ShowMap(); });
  }

  void ShowMap() override {
    if (std::exchange(isShown_, true)) return;
    camera_.SetMapTransition(true);
    map_.Show();
    mapSubscriptions_.On(map_.GetMapSceneController().OnHidden, [this] { HideMap(); });
    OnMapShownEvent.Raise();
  }

 private:
  void HideMap() {
    mapSubscriptions_.Clear();
    map_.Hide();
    camera_.SetMapTransition(false);
    isShown_ = false;
    OnMapHiddenEvent.Raise();
  }

  MapChangerStart& map_;
  MapCollider& spot_;
  CameraFollow& camera_;
  bool isShown_ = false;
  Subscriptions subscriptions_, mapSubscriptions_;
};

}  // namespace

void BindMapTransitionController(Container& container) {
  container.Single<MapTransitionControllerImpl>().As<MapTransitionController>();
}
