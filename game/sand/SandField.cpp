#include "game/sand/SandField.h"

#include "game/core/Figures.h"
#include "game/core/SubContainer.h"
#include "game/cubes/CubesTypeChanger.h"
#include "game/field/TextureIssuer.h"
#include "game/sand/SandMechanic.h"
#include "game/sand/SandSuckDevice.h"
#include "game/vehicle/Car.h"

namespace {

class SandField final : public FieldKind, public FigureSource {
 public:
  SandField(Content& content, CarProxy& car, CubesTypeChanger& types, TextureIssuer& textures)
      : content_(content), car_(car), types_(types), textures_(textures) {}

  LevelType Type() const override { return LevelType::Sand; }

  FieldProgress Build(SceneObject& level) override {
    services_ =
        SubContainer::Create(content_, {"sand/vacuum"}, car_.Transform(), [](Container& container, SceneObject& root) {
          BindFromObject<SandMechanicSettings>(container, root);
          BindFromObject<SandLevelVacuumSettings>(container, root);
          BindFromObject<SandSuckTool>(container, root);
          BindSandLevelMeshGenerator(container);
          BindSandLevelVacuumController(container);
          BindSandLevelVacuumVfxMain(container);
          BindSandMechanicController(container);
          BindSandLevelMeshDeformer(container);
          BindSandSuckDeviceController(container);
        });
    SandMechanicController& sand = Sand();
    sand.Build(level);
    return {sand, sand.OnCutPower, sand.OnRestored};
  }
  void BeginAnew() override { Sand().Generate(); }
  void Read() override { Sand().Read(); }
  Routine Restore(RestoredCollectables collectables) override {
    Sand().Restore(collectables);
    co_return;
  }
  Colour GroundTint(int power) override { return textures_.GetCubesTypeResources(power).ground; }
  void Hide() override { Sand().HideSand(); }

  InLevelObjectType CollectableKind(int power) override { return types_.GetCollectableCubeInLevelObjectType(power); }
  SceneObject& AcquireCollectable(int power, SceneObject* parent, bool spawnRigidbody, bool spawnCollider) override {
    return types_.GetCollectableCubeByPower(power, CollectableKind(power), parent, spawnRigidbody, spawnCollider);
  }

  std::optional<double> Figure(std::string_view name) const override {
    if (!services_) return std::nullopt;
    if (name == "sand.taken") return Sand().CurrentProgress();
    if (name == "sand.all") return Sand().FullProgress();
    if (name == "collectables.made") return Sand().CollectablesMade();
    return std::nullopt;
  }

 private:
  SandMechanicController& Sand() const { return services_.Get<SandMechanicController>(); }
  Content& content_;
  CarProxy& car_;
  CubesTypeChanger& types_;
  TextureIssuer& textures_;
  SubContainer services_;
};

}  // namespace

void BindSandField(Container& container) {
  container.Single<SandField>().As<FieldKind, FigureSource>();
}
