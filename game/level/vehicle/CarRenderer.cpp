#include "game/level/vehicle/CarRenderer.h"

#include "engine/content/Content.h"
#include "game/basics/core/Player.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/level/ground/CarLook.h"
#include "game/level/vehicle/BladeView.h"
#include "game/level/vehicle/WheelsView.h"

namespace {

/// As shops show vehicles in their cells.
Shot ShotOf(glm::vec3 middle, float fieldOfView) {
  Shot shot{.to = middle, .fieldOfView = fieldOfView};
  shot.root.rotation = FromEuler({0, 220, 0});
  return shot;
}

class CarRendererImpl final : public CarRenderer {
 public:
  CarRendererImpl(Scene& scene, Content& content, ViewSystem& view, Renderer& renderer, Player& properties,
                  Lazy<BladesParent> blades)
      : scene_(scene), content_(content), view_(view), renderer_(renderer), properties_(properties), blades_(blades) {}

  DrawnTexture GetCarTextureWithBody(int bodyNumber) override {
    const int wheels = UpgradeConverter::WheelsLevelToArrayIndex(properties_.WheelsIndex());
    return Draw(ShotOf({0, 1.35f, 0}, 19.5f), TextureSize, [&](CarLook& car) {
      car.SetBody(bodyNumber);
      car.SetWheels(wheels);
    });
  }
  DrawnTexture GetCarTextureWithBody(int bodyNumber, int textureSize) override {
    return Draw(ShotOf({0, 1.4f, 0}, 19), textureSize, [&](CarLook& car) { car.SetBody(bodyNumber); });
  }
  DrawnTexture GetCarTextureWithBodyAndBlade(int bodyNumber, int bladeType, int size, int wheel,
                                             const Pose& pose) override {
    constexpr float away = 60;  // from here on nothing looks smaller for being further away
    const Shot shot{{0, 0, -away}, {0, 0, 0}, glm::degrees(2 * std::atan(1.2f / away)), 4, pose};
    return Draw(shot, TextureSize, [&](CarLook& car) {
      car.SetBody(bodyNumber);
      car.SetWheels(wheel);
      const SceneObject& mount = content_.Create({"vehicle/blades"}, car.Object());
      const std::vector<Ref<MeshRenderer>> discs{
          SceneObjectExtensions::RequireChildAndComponent<MeshRenderer>(&mount, "Left"),
          SceneObjectExtensions::RequireChildAndComponent<MeshRenderer>(&mount, "Right")};
      blades_->Shape(discs, bladeType, size);
      for (const auto& disc : discs) disc->SetTint(PackedColour::Of(blades_->steels.back()));
    });
  }
  DrawnTexture GetCarParts(int index, CarPartType carPartType) override {
    const Shot shot = carPartType == CarPartType::Arch ? ShotOf({0, 0.6f, 0}, 18.5f) : ShotOf({0, 1.8f, -0.2f}, 11);
    return Draw(shot, TextureSize, [&](CarLook& car) { car.SetPart(carPartType, index); });
  }

  DrawnTexture CreateRenderTextureFromObject(const SceneObject& object, const Shot& shot, int textureSize) override {
    DrawnTexture texture(renderer_, glm::ivec2(textureSize));
    Picture drawn;
    view_.DrawAlone(object, shot, texture, drawn);
    return texture;
  }

 private:
  /// The vehicle is there for its picture only.
  DrawnTexture Draw(const Shot& shot, int textureSize, const std::function<void(CarLook&)>& dress) {
    SceneObject& car = content_.Create({"vehicle/look"}, scene_);
    dress(*car.Get<CarLook>());
    DrawnTexture texture = CreateRenderTextureFromObject(car, shot, textureSize);
    car.Destroy();
    return texture;
  }

  Scene& scene_;
  Content& content_;
  ViewSystem& view_;
  Renderer& renderer_;
  Player& properties_;
  Lazy<BladesParent> blades_;
};

}  // namespace

void BindCarRenderer(Container& container) {
  container.Single<CarRendererImpl>().As<CarRenderer>();
}
