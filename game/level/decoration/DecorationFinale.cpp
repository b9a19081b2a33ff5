#include "game/level/decoration/DecorationFinale.h"

#include "game/basics/core/RoutineHosts.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/level/camera/CameraFollow.h"
#include "game/level/decoration/DecorationEffects.h"
#include "game/level/decoration/DecorationScene.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/ground/TutorialPath.h"
#include "game/level/income/LevelEconomy.h"
#include "game/level/travel/LevelProgressController.h"
#include "game/level/vehicle/PlayerController.h"

namespace {

class DecorationFinaleImpl final : public DecorationFinale {
 public:
  DecorationFinaleImpl(DecorationScene& scene, DecorationVFX& effects, DecorationAudioHandler& audio,
                       LevelMapGenerator& level, CameraFollow& camera, PlayerController& player, WaitingView& waiting,
                       LevelProgressController& progress, CollectableCubeEconomy& economy, TutorialPathController& path,
                       PelloramAnalytics& analytics)
      : scene_(scene),
        effects_(effects),
        audio_(audio),
        level_(level),
        camera_(camera),
        player_(player),
        waiting_(waiting),
        progress_(progress),
        economy_(economy),
        path_(path),
        analytics_(analytics) {}

  void Await(std::function<void()> finished) override {
    if (progress_.LevelPassed()) return path_.PathToMap();
    subscriptions_.On(scene_.OnFinishedEvent,
                      [this, finished] { waiting_.StartRoutine(FinishedDecorationWait(finished)); });
  }

 private:
  Routine FinishedDecorationWait(std::function<void()> finished) {
    player_.LockInput(InputLock::Decoration);
    const auto kinds = static_cast<float>(economy_.CurrentPaletteCountOnLevel());
    camera_.FocusOnPosition(level_.Level().Position(), kinds + 2, {0, 11.5f * kinds, 31.f / 15 * kinds}, false);
    co_await Seconds(1.5);
    effects_.PlayFinalSceneParticles(Middle());
    audio_.PlaySceneFinal();
    co_await Seconds(2);
    finished();
    player_.UnlockInput(InputLock::Decoration);
    analytics_.Log(GameEvents::DecorationSceneFinished);
  }
  glm::vec3 Middle() const {
    glm::vec3 sum(0);
    for (const SceneObject& field : level_.Level().Children()) sum += field.Position();
    return sum / static_cast<float>(level_.Level().ChildCount());
  }

  DecorationScene& scene_;
  DecorationVFX& effects_;
  DecorationAudioHandler& audio_;
  LevelMapGenerator& level_;
  CameraFollow& camera_;
  PlayerController& player_;
  WaitingView& waiting_;
  LevelProgressController& progress_;
  CollectableCubeEconomy& economy_;
  TutorialPathController& path_;
  PelloramAnalytics& analytics_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDecorationFinale(Container& container) {
  container.Single<DecorationFinaleImpl>().As<DecorationFinale>();
}
