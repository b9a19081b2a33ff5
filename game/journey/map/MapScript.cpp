#include "game/basics/core/OneTimeInitialize.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/journey/map/MapParts.h"
#include "game/journey/map/MapScene.h"

namespace {

constexpr float CelebrationZoom = 60;
constexpr float CelebrationView = 1.4f;  // both the vehicle and its three stars fit in
constexpr int ConfettiPieces = 60;

class MapScriptControllerImpl final : public MapScriptController {
 public:
  MapScriptControllerImpl(MapCameraController& camera, WaitingView& waiting, MapScroll& scroll, MapControl& control,
                          MapReferenceHolder& map, MapAudioHandler& audio, Lazy<MapPartController> parts,
                          OneTimeInitialize& oneTime)
      : camera_(camera),
        waiting_(waiting),
        scroll_(scroll),
        control_(control),
        map_(map),
        audio_(audio),
        parts_(parts),
        oneTime_(oneTime) {}

  void LevelPassedScript() override {
    map_.travelNextLevelButton->Object().SetActive(false);
    map_.closeButton->Object().SetActive(false);
    scroll_.StopScroll();
    control_.StopControl();
    const bool isFirst = !oneTime_.CheckInitialized(OneTimeStep::FirstMap);
    oneTime_.SetInitialized(OneTimeStep::FirstMap);
    waiting_.StartRoutine(isFirst ? CelebrateAtLength() : Celebrate());
  }

 private:
  Routine CelebrateAtLength() {
    MapLevelView& current = parts_->CurrentMapLevelView();
    co_await Seconds(1.5);
    audio_.PlayComplete();
    ShowWhatStands(current);
    co_await Seconds(0.5);
    camera_.FocusOnPosition(*current.celebration, CelebrationZoom, CelebrationView);
    co_await Seconds(0.5);
    current.PassedLevel();
    co_await Seconds(1);
    camera_.UnFocus();
    Next().SetNewLevel();
    co_await Seconds(0.5);
    parts_->ButtonClicked(Next());
  }
  Routine Celebrate() {
    MapLevelView& current = parts_->CurrentMapLevelView();
    co_await Seconds(0.5);
    ShowWhatStands(current);
    co_await Seconds(1);
    current.PassedLevel();
    co_await Seconds(0.5);
    Next().SetNewLevel();
    co_await Seconds(0.5);
    parts_->ButtonClicked(Next());
  }
  static void ShowWhatStands(MapLevelView& place) {
    place.passedParticles->Burst(ConfettiPieces);
    place.ShowMiniature();
  }
  /// Always in the same part: a level is never its last place.
  MapLevelView& Next() const {
    return parts_->GetLevelViewByLevelIndex(parts_->CurrentMapLevelView().GeneralLevelIndex() + 1);
  }

  MapCameraController& camera_;
  WaitingView& waiting_;
  MapScroll& scroll_;
  MapControl& control_;
  MapReferenceHolder& map_;
  MapAudioHandler& audio_;
  Lazy<MapPartController> parts_;
  OneTimeInitialize& oneTime_;
};

}  // namespace

void BindMapScriptController(Container& container) {
  container.Single<MapScriptControllerImpl>().As<MapScriptController>();
}
