#pragma once
#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "engine/base/Routine.h"
#include "engine/compose/Container.h"
#include "engine/scene/SceneObject.h"

/// A tree of objects that come and go together. One scene is played at a time; another one beside it keeps what
/// survives the change of scenes.
class Scene {
 public:
  /// `services` is what the components of this scene are made with.
  Scene(std::string name, Container& services, RoutineScheduler& scheduler, std::uint64_t& lastObjectId);
  Scene(const Scene&) = delete;
  ~Scene();

  const std::string& Name() const { return name_; }
  Container& Services() const { return services_; }
  /// Routines that end with the scene.
  Routines& RoutineHost() { return routines_; }

  /// A new object at the end of the children of `parent`, or of the scene's roots.
  SceneObject& Create(std::string name, SceneObject* parent = nullptr);
  /// The same, but nothing of it wakes until WakeUp: for whoever adds children and components first.
  SceneObject& CreateAsleep(std::string name, SceneObject* parent = nullptr);
  void WakeUp(SceneObject& object);

  /// Services for this object and all below it, over those that it had; for an object without components and children.
  /// Whoever asks binds and starts them. They tick while the object is on, after those of the scene, and end with it;
  /// so do the routines of the `Routines&` that they get. The object stays in this scene.
  Container& GiveOwnServices(SceneObject& object);
  Container& ServicesOf(const SceneObject& object) const { return object.Services(); }

  SceneObject::ChildRange Roots() const { return root_->Children(); }
  SceneObject* FindRoot(std::string_view name) const;
  /// The first T on an active object of the scene, depth first.
  template <class T>
  T* FindFirst(bool includeInactive = false) const {
    return root_->GetInChildren<T>(includeInactive);
  }
  template <class T>
  std::vector<T*> FindAll(bool includeInactive = false) const {
    return root_->GetAllInChildren<T>(includeInactive);
  }
  /// Moves a root object of another scene, with all below, to this one. Throws if that scene has other services: the
  /// components keep those that they were made with.
  void Adopt(SceneObject& root);

  int ObjectCount() const { return objectCount_; }

  // ---- for the frame loop and the change of scenes
  /// The objects wake: those of a new scene sleep until its services have started.
  void Start();
  /// `turn` is another number each time, the same for all scenes: who changes scene meanwhile has one turn.
  void Update(std::uint32_t turn);
  void AfterFrame(std::uint32_t turn);
  /// One of the container's ticks, for the services that objects have of their own.
  void TickOwnServices(void (Container::*tick)());
  /// Of all objects, the youngest first: before the scene's own services end.
  void EndOwnServices() { EndOwnServices(*root_); }
  /// Frees what was destroyed in this frame.
  void Sweep();
  /// Ends all objects, with their last callbacks.
  void End();

 private:
  friend class Component;
  friend class SceneObject;

  struct OwnServices {
    OwnServices(SceneObject& object, Container& over, RoutineScheduler& scheduler)
        : object(object), container(object.Name(), &over), routines(scheduler) {}
    SceneObject& object;
    Container container;
    Routines routines;
    bool ended = false;
  };
  void EndOwnServices(const SceneObject& root);
  /// The object and all below belong to this scene from now on; they still hang where they did.
  void Take(SceneObject& root);

  std::string name_;
  Container& services_;
  std::uint64_t& lastObjectId_;
  RoutineScheduler& scheduler_;
  std::vector<std::unique_ptr<OwnServices>> ownServices_;  // outlive the components that were made with them
  SceneObject* root_;                                      // the parent of the roots, which they do not see
  std::vector<Component*> starting_;
  std::vector<Component*> updating_;    // null: it has left; the place goes at the end of the frame
  std::vector<Component*> afterFrame_;  // the same
  std::vector<SceneObject*> doomed_;
  std::vector<SceneObject*> trimmed_;  // lost a component in this frame
  bool listsChanged_ = false;
  int objectCount_ = 0;
  Routines routines_;
};
