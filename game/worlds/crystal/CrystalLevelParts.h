#pragma once
#include "engine/ui/Controls.h"
#include "engine/view/MeshRenderer.h"
#include "engine/view/Particles.h"
#include "game/basics/core/CallbacksComponent.h"
#include "game/level/tutorials/TutorialPathView.h"

/// What stands in the crystal's scene.
class CrystalLevelReferenceHolder final : public Component {
 public:
  Ref<SceneObject> ground;               // wears the look of the largest cubes
  Ref<CallbacksComponent> destroyPlane;  // far below: what reaches it has been swallowed
  Ref<SceneObject> crystalObject;        // with its body, which moves once all cubes are gone
  Ref<SceneObject> crystalModel;         // turns
  Ref<SceneObject> crystalFoot;          // stands in the vehicle's way until then
  Ref<TutorialPathView> path;            // from the vehicle to the crystal
  Ref<Particles> allCubesCollected, bigCrystalCollected;
  Ref<Slider> progress;
  Ref<SceneObject> progressShine;
  FIELDS(ground, destroyPlane, crystalObject, crystalModel, crystalFoot, path, allCubesCollected, bigCrystalCollected,
         progress, progressShine)
};

/// The hole that the vehicle pushes before it. Its object stands where the hole is at the beginning.
class CrystalLevelBlackHoleSettings final : public Component {
 public:
  Ref<CallbacksComponent> zone;  // what is in it is pulled
  Ref<SphereCollider> zoneCollider;
  Ref<SceneObject> model;  // of radius 1
  Ref<SceneObject> arcs;   // turn
  Ref<SceneObject> ringForWin;
  Ref<Particles> impulse;                            // it grows
  float radius = 2;                                  // at the beginning, units
  float suckForce = 1;                               // newtons
  float zoneShare = 1.15f;                           // of the hole's radius
  glm::vec2 nearestEdge{-1000}, furthestEdge{1000};  // x and z between which it stays: never over the sea
  FIELDS(zone, zoneCollider, model, arcs, ringForWin, impulse, radius, suckForce, zoneShare, nearestEdge, furthestEdge)
  RULES(radius > 0, suckForce >= 0, zoneShare >= 1, HasRoom())

  bool HasRoom() const {
    const glm::vec2 room = furthestEdge - nearestEdge;
    return std::min(room.x, room.y) > 2 * radius;
  }
};
