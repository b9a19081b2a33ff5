#include "game/basics/core/RoutineHosts.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/journey/map/MapChangerStart.h"
#include "game/journey/map/MapController.h"
#include "game/journey/map/MapGameScenesLoader.h"
#include "game/journey/map/MapParts.h"
#include "game/journey/map/MapPlayerModelView.h"
#include "game/journey/map/MapScene.h"

namespace {

constexpr float ArrivalZoom = 60;
constexpr float ArrivalSeconds = 1;
constexpr float FocusSeconds = 2;

class MapTravelControllerImpl final : public MapTravelController, public Initializable {
 public:
  MapTravelControllerImpl(MapPartController& parts, MapPlayerPathController& paths, MapPartFactory& factory,
                          WaitingView& waiting, MapPlayerModelView& vehicle, MapCameraController& camera,
                          MapControl& control, MapScroll& scroll, MapReferenceHolder& map, MapAudioHandler& audio,
                          PelloramAnalytics& analytics, MapGameScenesLoader& loader)
      : parts_(parts),
        paths_(paths),
        factory_(factory),
        waiting_(waiting),
        vehicle_(vehicle),
        camera_(camera),
        control_(control),
        scroll_(scroll),
        map_(map),
        audio_(audio),
        analytics_(analytics),
        loader_(loader) {}

  void Initialize() override {
    subscriptions_.On(parts_.OnButtonClicked, [this](MapLevelView& target) { TravelToLevel(target); });
  }

  void TravelToLevel(MapLevelView& target) override {
    if (std::exchange(travels_, true)) return;
    map_.closeButton->Object().SetActive(false);
    map_.travelNextLevelButton->Object().SetActive(false);
    control_.StopControl();
    scroll_.StopScroll();
    MapLevelView& current = parts_.CurrentMapLevelView();
    factory_.CreateLastPart();
    factory_.CreateBeforePart();
    if (parts_.IsLevelInParts(current.GeneralLevelIndex())) {
      waiting_.StartRoutine(Travel(&target, paths_.GetPath(current, target), IsEven(current)));
      current.LeaveLevel();
    } else {  // the vehicle comes into sight at the first place of the way that stands
      const MapPlayerPathController::CutPath path = paths_.GetCutPath(current, target);
      const SceneObject& button = path.start->LevelViewButton().ButtonTransform();
      vehicle_.SetActive(true);
      vehicle_.SetPosition(button.Position(), button.Rotation(), *path.start->Object().Parent());
      waiting_.StartRoutine(Travel(&target, path.points, IsEven(*path.start)));
    }
    OnTravelToLevelEvent.Raise();
  }

 private:
  static bool IsEven(const MapLevelView& place) { return place.GeneralLevelIndex() % 2 == 0; }

  Routine Travel(MapLevelView* target, std::vector<glm::vec3> path, bool isEven) {
    camera_.StartFollow(vehicle_.CarModelTransform());
    audio_.PlayMove();
    co_await vehicle_.MoveCarWait(path, isEven);
    target->TravelLevel();
    co_await Seconds(ArrivalSeconds);
    camera_.StopFollow();
    camera_.FocusOnPosition(target->LevelViewButton().ButtonTransform(), ArrivalZoom);
    co_await Seconds(FocusSeconds);
    Arrive(*target);
  }
  void Arrive(MapLevelView& target) {
    target.LevelViewButton().SetInteractable(false);
    loader_.LoadLevelScene(target.GeneralLevelIndex());
    analytics_.Log(GameEvents::MapTravelToLevel, target.LevelIndex());
  }

  MapPartController& parts_;
  MapPlayerPathController& paths_;
  MapPartFactory& factory_;
  WaitingView& waiting_;
  MapPlayerModelView& vehicle_;
  MapCameraController& camera_;
  MapControl& control_;
  MapScroll& scroll_;
  MapReferenceHolder& map_;
  MapAudioHandler& audio_;
  PelloramAnalytics& analytics_;
  MapGameScenesLoader& loader_;
  bool travels_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindMapTravelController(Container& container) {
  container.Single<MapTravelControllerImpl>().As<MapTravelController>();
}
