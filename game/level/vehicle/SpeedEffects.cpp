#include "game/level/vehicle/SpeedEffects.h"

#include "engine/scene/ObjectTweens.h"
#include "engine/view/Camera.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/level/fuel/FuelTank.h"
#include "game/level/ground/Car.h"

namespace {

constexpr int BlinkSteps = 10;        // physics steps to full red, and as many back
constexpr double SmokeSeconds = 0.5;  // after the last cut that was too hard
constexpr float ShakeSeconds = 0.2f;

class ScreenVFXImpl final : public ScreenVFX, public LateTickable {
 public:
  ScreenVFXImpl(VFXSettings& settings, WaitingView& waiting, Camera& camera, Tweens& tweens, Random& random)
      : image_(*settings.redScreenImage),
        start_(image_.colour),
        waiting_(waiting),
        camera_(camera),
        tweens_(tweens),
        random_(random) {}

  void ShowRedScreen() override {
    if (!image_.Object().IsActive()) waiting_.StartRoutine(Blink());
  }
  void ShakeCam() override {
    if (tweens_.IsRunning(shake_)) return;
    shake_ = tweens_.Start(Shake(random_, ShakeSeconds, 0.25f, 30, [this](glm::vec3 offset) { offset_ = offset; }));
  }
  /// The camera has taken its place.
  void LateTick() override {
    if (offset_ != glm::vec3(0)) camera_.Object().SetPosition(camera_.Object().Position() + offset_);
  }

 private:
  Routine Blink() {
    image_.Object().SetActive(true);
    for (int step = 0; step < 2 * (BlinkSteps + 1); ++step) {
      const int red = step <= BlinkSteps ? step : 2 * BlinkSteps + 1 - step;
      const float share = static_cast<float>(red) / BlinkSteps;
      image_.SetColour(start_.WithAlpha(glm::mix(start_.a, 1.f, share)));
      co_await PhysicsStep();
    }
    image_.Object().SetActive(false);
  }

  Image& image_;
  Colour start_;
  WaitingView& waiting_;
  Camera& camera_;
  Tweens& tweens_;
  Random& random_;
  TweenId shake_;
  glm::vec3 offset_{0};
};

class SpeedVFXImpl final : public SpeedVFX, public Initializable, public Tickable {
 public:
  SpeedVFXImpl(Clock& clock, VFXSettings& settings, ScreenVFX& screen, Car& car, FuelTankCapacityController& fuel,
               Tweens& tweens, Random& random)
      : clock_(clock), settings_(settings), screen_(screen), car_(car), fuel_(fuel), tweens_(tweens), random_(random) {}

  /// Dry blades meet nothing that could tell of it: the moment in which the tank runs dry does.
  void Initialize() override {
    subscriptions_.On(fuel_.OnFuelChanged, [this](bool fuelExists) {
      if (!fuelExists) SetSpeed(CutLevel::NoFuel);
    });
  }

  void SetSpeed(CutLevel level) override {
    Smoke(*settings_.carSmokeParticles, level == CutLevel::TooHard);
    Smoke(*settings_.carBlackSmokeParticles, level == CutLevel::NoFuel);
    smokesUntil_ = clock_.Time() + SmokeSeconds;
    if (level < CutLevel::TooHard) return;
    if (level == CutLevel::NoFuel) {
      screen_.ShowRedScreen();
      screen_.ShakeCam();
    }
    if (!tweens_.IsRunning(shake_)) {
      SceneObject& model = *car_.model;
      shake_ = tweens_.Start(Shake(random_, ShakeSeconds, 0.1f, 50, [&model](glm::vec3 offset) {
                               model.SetLocalScale(glm::vec3(1) + offset);
                             }).Of(model));
    }
  }
  void Tick() override {
    if (clock_.Time() < smokesUntil_) return;
    Smoke(*settings_.carSmokeParticles, false);
    Smoke(*settings_.carBlackSmokeParticles, false);
  }

 private:
  static void Smoke(Particles& smoke, bool plays) {
    if (smoke.IsPlaying() != plays) plays ? smoke.Play() : smoke.Stop();
  }
  Clock& clock_;
  VFXSettings& settings_;
  ScreenVFX& screen_;
  Car& car_;
  FuelTankCapacityController& fuel_;
  Tweens& tweens_;
  Random& random_;
  TweenId shake_;
  double smokesUntil_ = 0;  // game time
  Subscriptions subscriptions_;
};

}  // namespace

void BindScreenVFX(Container& container) {
  container.Single<ScreenVFXImpl>().As<ScreenVFX>();
}
void BindSpeedVFX(Container& container) {
  container.Single<SpeedVFXImpl>().As<SpeedVFX>();
}
