#include "game/level/decoration/Decoration.h"

#include "game/basics/core/InLevelObjectsHolder.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/level/camera/CameraFollow.h"
#include "game/level/decoration/DecorationBoxes.h"
#include "game/level/decoration/DecorationEffects.h"
#include "game/level/decoration/DecorationRecord.h"
#include "game/level/decoration/DecorationScene.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/ground/TutorialPath.h"
#include "game/level/income/LevelEconomy.h"
#include "game/level/selling/CollectableCubeProgress.h"
#include "game/level/travel/LevelProgressController.h"
#include "game/level/travel/TravelHandler.h"
#include "game/level/vehicle/PlayerController.h"

namespace {

class DecorationImpl final : public Decoration {
 public:
  DecorationImpl(DecorationScene& scene, DecorationBoxes& boxes, DecorationSaveData& record, DecorationVFX& effects,
                 DecorationAudioHandler& audio, LevelMapGenerator& level, CameraFollow& camera,
                 PlayerController& player, InLevelMechanic& mechanic, FuelTankCapacityController& fuel,
                 CollectableCubeProgress& cubes, InLevelObjectsHolder& inLevelObjects, WaitingView& waiting,
                 LevelProgressController& progress, CollectableCubeEconomy& economy, TutorialPathController& path,
                 PelloramAnalytics& analytics)
      : scene_(scene),
        boxes_(boxes),
        record_(record),
        effects_(effects),
        audio_(audio),
        level_(level),
        camera_(camera),
        player_(player),
        mechanic_(mechanic),
        fuel_(fuel),
        cubes_(cubes),
        inLevelObjects_(inLevelObjects),
        waiting_(waiting),
        progress_(progress),
        economy_(economy),
        path_(path),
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
    if (progress_.LevelPassed()) {
      path_.PathToMap();
    } else {
      subscriptions_.On(scene_.OnFinishedEvent, [this] { waiting_.StartRoutine(FinishedDecorationWait()); });
    }
    record_.p.empty() ? scene_.StartDecoration() : scene_.LoadState();
    analytics_.Log(GameEvents::DecorationStart);
  }

  Routine FinishedDecorationWait() {
    player_.LockInput(InputLock::Decoration);
    const auto kinds = static_cast<float>(economy_.CurrentPaletteCountOnLevel());
    camera_.FocusOnPosition(level_.Level().Position(), kinds + 2, {0, 11.5f * kinds, 31.f / 15 * kinds}, false);
    co_await Seconds(1.5);
    effects_.PlayFinalSceneParticles(Middle());
    audio_.PlaySceneFinal();
    co_await Seconds(2);
    OnFinishedEvent.Raise();
    player_.UnlockInput(InputLock::Decoration);
    analytics_.Log(GameEvents::DecorationSceneFinished);
  }
  glm::vec3 Middle() const {
    glm::vec3 sum(0);
    for (const SceneObject& field : level_.Level().Children()) sum += field.Position();
    return sum / static_cast<float>(level_.Level().ChildCount());
  }

  DecorationScene& scene_;
  DecorationBoxes& boxes_;
  DecorationSaveData& record_;
  DecorationVFX& effects_;
  DecorationAudioHandler& audio_;
  LevelMapGenerator& level_;
  CameraFollow& camera_;
  PlayerController& player_;
  InLevelMechanic& mechanic_;
  FuelTankCapacityController& fuel_;
  CollectableCubeProgress& cubes_;
  InLevelObjectsHolder& inLevelObjects_;
  WaitingView& waiting_;
  LevelProgressController& progress_;
  CollectableCubeEconomy& economy_;
  TutorialPathController& path_;
  PelloramAnalytics& analytics_;
  bool hasStarted_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDecoration(Container& container) {
  container.Single<DecorationImpl>().As<Decoration>();
}
