#include "game/field/DryWalls.h"

#include <glm/geometric.hpp>

#include "engine/physics/Collider.h"
#include "engine/scene/Scene.h"
#include "game/core/Layers.h"
#include "game/fuel/FuelTank.h"
#include "game/vehicle/Car.h"

namespace {

constexpr float WallHeight = 2;      // units
constexpr float ClearRadius = 2.6f;  // units round the vehicle's middle

/// As few boxes as it takes: each as long as it goes, then as far on as whole rows of that length follow.
void AddBoxes(SceneObject& walls, StandingCells& field) {
  for (int z = 0; z < field.Count(); ++z) {
    for (int x = 0; x < field.Count(); ++x) {
      if (!field.At(x, z)) continue;
      int right = x, far = z;
      while (right < field.Count() && field.At(right, z)) ++right;
      const auto isRow = [&](int row) {
        for (int i = x; i < right; ++i) {
          if (!field.At(i, row)) return false;
        }
        return true;
      };
      while (far < field.Count() && isRow(far)) {
        for (int i = x; i < right; ++i) field.At(i, far) = false;
        ++far;
      }
      const glm::vec2 middle = (field.MiddleOf(x, z) + field.MiddleOf(right - 1, far - 1)) / 2.f;
      const glm::vec2 size = glm::vec2(right - x, far - z) * field.Size();
      walls.Add<BoxCollider>([&](BoxCollider& box) {
        box.centre = {middle.x, WallHeight / 2, middle.y};
        box.size = {size.x, WallHeight, size.y};
      });
    }
  }
}

}  // namespace

void DryWalls::Begin(FuelTankCapacityController& fuel, CarProxy& car, Find find) {
  subscriptions_.On(fuel.OnFuelChanged, [this, &car, find = std::move(find)](bool hasFuel) {
    if (hasFuel != (walls_ != nullptr)) return;
    hasFuel ? std::exchange(walls_, nullptr)->Destroy() : Build(car, find());
  });
}

void DryWalls::End() {
  subscriptions_.Clear();
  if (walls_) std::exchange(walls_, nullptr)->Destroy();
}

void DryWalls::Build(CarProxy& car, std::vector<StandingCells> field) {
  SceneObject& vehicle = car.Transform();
  const glm::vec2 place(vehicle.Position().x, vehicle.Position().z);
  walls_ = &vehicle.GetScene().Create("DryWalls");
  walls_->SetLayer(Layers::Slicer);
  for (StandingCells& part : field) {
    for (int z = 0; z < part.Count(); ++z) {
      for (int x = 0; x < part.Count(); ++x) {
        if (glm::distance(part.MiddleOf(x, z), place) < ClearRadius) part.At(x, z) = false;
      }
    }
    AddBoxes(*walls_, part);
  }
}
