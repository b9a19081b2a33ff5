#pragma once
#include "engine/scene/Scene.h"

/// The parent of what lies on the level for a time, such as coins and boosters: switched off, it hides them all.
class InLevelObjectsHolder {
 public:
  explicit InLevelObjectsHolder(Scene& scene) : parent_(scene.Create("InLevelObjectsHolder")) {}
  InLevelObjectsHolder(const InLevelObjectsHolder&) = delete;
  SceneObject& Parent() const { return parent_; }
  void ShowInLevelObjects() { parent_.SetActive(true); }
  void HideInLevelObjects() { parent_.SetActive(false); }

 private:
  SceneObject& parent_;
};
