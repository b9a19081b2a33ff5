#include "game/level/sand/SandVacuum.h"

#include "game/basics/sounds/HapticService.h"

void SandLevelVacuumVfxForBonus::EmitParticles(int count, const ProceduralMeshInfo& meshInfo) {
  audio_.CollectedSand();
  vacuum_.sandParticleSystem->colour = meshInfo.firstColor;
  vacuum_.sandParticleSystem->Burst(count);
}
void SandLevelVacuumVfxForBonus::ResizeParticles(float radius) {
  vacuum_.vacuumParticleSystem->area.x = 1.8f * radius;
}

namespace {

constexpr float GrainsInUnit = 5;  // a cubic one

class SandLevelVacuumControllerImpl final : public SandLevelVacuumController, public Initializable {
 public:
  SandLevelVacuumControllerImpl(SandLevelVacuumSettings& vacuum, SandLevelMeshDeformer& deformer,
                                SandLevelVacuumVfx& effects, HapticService& haptics)
      : vacuum_(vacuum), deformer_(deformer), effects_(effects), haptics_(haptics) {}

  void Initialize() override {
    subscriptions_.On(vacuum_.OnStayTriggerEvent, [this](Collider& other) {
      if (auto* sand = other.Object().Get<SandLevelProceduralMeshComponent>()) {
        const SphereCollider& sphere = *vacuum_.vacuumCollider;
        deformer_.DeformMesh(sand->MeshInfo(), sphere.Box().centre, sphere.radius);
      }
    });
    subscriptions_.On(deformer_.OnCompleteDeform, [this](float volume, ProceduralMeshInfo& info) {
      const int grains = static_cast<int>(std::ceil(volume * GrainsInUnit));
      if (grains < 1) return haptics_.Stop();
      effects_.EmitParticles(grains, info);
      haptics_.MakeCut(0);
    });
  }

 private:
  SandLevelVacuumSettings& vacuum_;
  SandLevelMeshDeformer& deformer_;
  SandLevelVacuumVfx& effects_;
  HapticService& haptics_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindSandLevelVacuumController(Container& container) {
  container.Single<SandLevelVacuumControllerImpl>().As<SandLevelVacuumController>();
}
