#pragma once
#include <functional>
#include <glm/vec2.hpp>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/SceneObject.h"

class CarProxy;
class FuelTankCapacityController;

/// A square part of a field in square cells, of which some still stand.
class StandingCells {
 public:
  /// `corner`: world x and z of the first cell. `count`: cells on each side, `size` units wide.
  StandingCells(glm::vec2 corner, int count, float size)
      : corner_(corner), count_(count), size_(size), stands_(static_cast<std::size_t>(count * count)) {}

  int Count() const { return count_; }
  float Size() const { return size_; }
  glm::vec2 MiddleOf(int x, int z) const { return corner_ + (glm::vec2(x, z) + 0.5f) * size_; }
  std::vector<bool>::reference At(int x, int z) { return stands_[static_cast<std::size_t>(x + z * count_)]; }

 private:
  glm::vec2 corner_;
  int count_;
  float size_;
  std::vector<bool> stands_;
};

/// A dry vehicle stands before what it can't cut: while the tank is empty, there are walls where the field still
/// stands. None is where the vehicle is at that moment.
class DryWalls {
 public:
  using Find = std::function<std::vector<StandingCells>()>;
  /// From now on. `find` is asked whenever the tank has run dry.
  void Begin(FuelTankCapacityController& fuel, CarProxy& car, Find find);
  /// The field is gone.
  void End();

 private:
  void Build(CarProxy& car, std::vector<StandingCells> field);
  SceneObject* walls_ = nullptr;  // while the tank is dry
  Subscriptions subscriptions_;
};
