#include "game/level/boosters/MagnetEffect.h"

#include "engine/base/Clock.h"
#include "game/level/ground/UpgradeController.h"
#include "game/level/island/IslandState.h"
#include "game/level/vehicle/MagnetCollider.h"

namespace {

constexpr float WaveSeconds = 1.2f;  // that a ring takes from the edge to the vehicle

class MagnetEffectImpl final : public MagnetEffect, public Initializable, public Tickable {
 public:
  MagnetEffectImpl(MagnetCollider& magnet, Lazy<AllUpgradesHolder> lines, Lazy<IslandState> island, Clock& clock)
      : magnet_(magnet), lines_(lines), island_(island), clock_(clock) {}

  void Initialize() override {
    subscriptions_.On(lines_->Get(UpgradeType::MagnetRadius).OnUpgrade, [this] { Resize(); });
    subscriptions_.On(island_->OnEnterIsland, [this] { Show(); });
    subscriptions_.On(island_->OnExitIsland, [this] { Show(); });
  }
  void SetOn(bool isOn) override {
    Resize();
    magnet_.Object().SetActive(isOn);
    Show();
  }
  void Tick() override {
    if (!magnet_.waves->Object().IsActiveInScene()) return;
    wave_ = std::fmod(wave_ + clock_.DeltaTime() / WaveSeconds, 1.f);
    SceneObject& waves = magnet_.waves->Object();
    waves.SetLocalScale(glm::vec3(radius_ * (1 - 0.8f * wave_)));
    magnet_.waves->SetTint(PackedColour::Of(Colour{1, 1, 1, std::min(4 * wave_, 1.f) * (1 - wave_)}));
  }

 private:
  void Resize() {
    radius_ = lines_->Get(UpgradeType::MagnetRadius).UpgradeValue();
    magnet_.Object().Get<SphereCollider>()->SetRadius(radius_);
    magnet_.pull->area = {2 * radius_, 1, 2 * radius_};
  }
  void Show() {
    const bool pulls = magnet_.Object().IsActive() && !island_->OnIsland();
    magnet_.waves->Object().SetActive(pulls);
    pulls ? magnet_.pull->Play() : magnet_.pull->Stop();
  }

  MagnetCollider& magnet_;
  Lazy<AllUpgradesHolder> lines_;
  Lazy<IslandState> island_;
  Clock& clock_;
  float radius_ = 0;  // units
  float wave_ = 0;    // share of its way
  Subscriptions subscriptions_;
};

}  // namespace

void BindMagnetEffect(Container& container) {
  container.Single<MagnetEffectImpl>().As<MagnetEffect>();
}
