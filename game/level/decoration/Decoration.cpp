#include "game/level/decoration/Decoration.h"

#include "game/basics/core/InLevelObjectsHolder.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/level/camera/CameraFollow.h"
#include "game/level/decoration/DecorationBoxes.h"
#include "game/level/decoration/DecorationFinale.h"
#include "game/level/decoration/DecorationRecord.h"
#include "game/level/decoration/DecorationScene.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/selling/CollectableCubeProgress.h"
#include "game/level/travel/TravelHandler.h"

namespace {

class DecorationImpl final : public Decoration {
 public:
  DecorationImpl(DecorationScene& scene, DecorationBoxes& boxes, DecorationFinale& finale, DecorationSaveData& record,
                 CameraFollow& camera, InLevelMechanic& mechanic, FuelTankCapacityController& fuel,
                 CollectableCubeProgress& cubes, InLevelObjectsHolder& inLevelObjects, PelloramAnalytics& analytics)
      : scene_(scene),
        boxes_(boxes),
        finale_(finale),
        record_(record),
        camera_(camera),
        mechanic_(mechanic),
        fuel_(fuel),
        cubes_(cubes),
        inLevelObjects_(inLevelObjects),
        analytics_(analytics) {}

  void Begin() override {
    record_.c = scene_.BoxesCount();
    if (record_.p.empty()) {
      boxes_.CreateBoxes(record_.c);
      subscriptions_.On(boxes_.OnCubesCollected, [this] { StartDecoration(); });
      return;
    }
    for (const DecorationSavePart& part : record_.p) record_.c -= part.e;
    boxes_.LoadBoxesOnCar(std::max(0, record_.c));
    StartDecoration();
  }

  std::optional<glm::vec3> NextGoal() const override {
    return hasStarted_ ? scene_.NextFrame() : std::optional(glm::vec3(0));
  }

 private:
  void StartDecoration() {
    hasStarted_ = true;
    inLevelObjects_.HideInLevelObjects();
    OnStartedEvent.Raise();
    scene_.DecorationObject().SetActive(true);
    camera_.SetTempCameraType(CameraViewType::Overview);
    for (SceneObject* cube : cubes_.CollectableCubes()) cube->SetActive(false);
    mechanic_.Hide();
    fuel_.Refueling();  // nothing is cut any more: an empty tank is no matter
    finale_.Await([this] { OnFinishedEvent.Raise(); });
    record_.p.empty() ? scene_.StartDecoration() : scene_.LoadState();
    analytics_.Log(GameEvents::DecorationStart);
  }

  DecorationScene& scene_;
  DecorationBoxes& boxes_;
  DecorationFinale& finale_;
  DecorationSaveData& record_;
  CameraFollow& camera_;
  InLevelMechanic& mechanic_;
  FuelTankCapacityController& fuel_;
  CollectableCubeProgress& cubes_;
  InLevelObjectsHolder& inLevelObjects_;
  PelloramAnalytics& analytics_;
  bool hasStarted_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDecoration(Container& container) {
  container.Single<DecorationImpl>().As<Decoration>();
}
