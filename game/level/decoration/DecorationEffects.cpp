#include "game/level/decoration/DecorationEffects.h"

#include "engine/view/Particles.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/level/ground/TutorialPath.h"
#include "game/level/hints/TutorialScreen.h"

namespace {

constexpr double ObjectSoundsApart = 0.1;  // seconds
constexpr float ShareOfPart = 0.8f;        // out of which its confetti rises
constexpr double HintSeconds = 2;
constexpr int BoxesPriority = 8, FramePriority = 9;  // of the guide's destinations

class DecorationVFXImpl final : public DecorationVFX {
 public:
  explicit DecorationVFXImpl(DecorationEffects& effects) : effects_(effects) {}
  void PlayBoxDestroyerParticles(glm::vec3 position) override { Burst(*effects_.boxDestroyer, position, 7); }
  void PlayFinalPartParticles(glm::vec3 position, glm::vec2 size) override {
    size *= ShareOfPart;
    for (Particles* particles : effects_.finalPart->GetAllInChildren<Particles>()) {
      particles->area = {size.x, particles->area.y, size.y};
    }
    Burst(*effects_.finalPart, position, 16);
  }
  void PlayFinalSceneParticles(glm::vec3 position) override { Burst(*effects_.finalScene, position, 70); }

 private:
  static void Burst(SceneObject& effect, glm::vec3 position, int count) {
    effect.SetPosition(position);
    for (Particles* particles : effect.GetAllInChildren<Particles>()) particles->Burst(count);
  }
  DecorationEffects& effects_;
};

class DecorationAudioHandlerImpl final : public DecorationAudioHandler {
 public:
  DecorationAudioHandlerImpl(AudioHandler& audio, Clock& clock) : audio_(audio), clock_(clock) {}
  void FlyBox() override { audio_.Fly(0.3f); }
  void PlayBoxDestroyClip() override { audio_.PlayOneShot(ClipName::BoxDestroyClip, 0.1f); }
  void PlayObjectScale(float pitch) override {
    if (clock_.Time() < silentUntil_) return;
    silentUntil_ = clock_.Time() + ObjectSoundsApart;
    audio_.PlayOneShot(ClipName::ObjectsShownClip, 0.5f, pitch);
  }
  void PlayPartFinal() override { audio_.PlayOneShot(ClipName::BoxCollectFinalPartClip, 0.1f); }
  void PlaySceneFinal() override { audio_.PlayOneShot(ClipName::BoxCollectFinalClip, 0.2f); }

 private:
  AudioHandler& audio_;
  Clock& clock_;
  double silentUntil_ = 0;  // game time
};

class DecorationTutorialImpl final : public DecorationTutorial {
 public:
  DecorationTutorialImpl(TutorialPathController& path, TutorialScreenController& screen, ILocalizedGame& texts,
                         WaitingView& waiting)
      : path_(path), screen_(screen), texts_(texts), waiting_(waiting) {}

  void ShowSoldAllCubes() override {
    path_.PathToSell();
    waiting_.StopRoutine(hint_);
    hint_ = waiting_.StartRoutine(ShowHint());
  }
  void PathToBoxes(glm::vec3 position) override {
    path_.PathToSell();
    path_.PathToDestination(boxes_ = PointAt(BoxesPriority, position));
  }
  void PathToFrame(glm::vec3 position) override { path_.PathToDestination(frame_ = PointAt(FramePriority, position)); }
  void RemovePathToBoxes() override { path_.RemoveDestinationPathPoint(boxes_); }
  void RemovePathToFrame() override { path_.RemoveDestinationPathPoint(frame_); }

 private:
  static TutorialPathPoint PointAt(int priority, glm::vec3 position) {
    return {priority, DestinationPriority::None, position};
  }
  Routine ShowHint() {
    screen_.SetText(texts_.SellCubesFirst(), "icons/collect-cubes");
    co_await Seconds(HintSeconds);
    screen_.HideText();
  }

  TutorialPathController& path_;
  TutorialScreenController& screen_;
  ILocalizedGame& texts_;
  WaitingView& waiting_;
  TutorialPathPoint boxes_, frame_;
  RoutineId hint_;
};

}  // namespace

void BindDecorationVFX(Container& container) {
  container.Single<DecorationVFXImpl>().As<DecorationVFX>();
}
void BindDecorationAudioHandler(Container& container) {
  container.Single<DecorationAudioHandlerImpl>().As<DecorationAudioHandler>();
}
void BindDecorationTutorial(Container& container) {
  container.Single<DecorationTutorialImpl>().As<DecorationTutorial>();
}
