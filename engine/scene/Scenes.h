#pragma once
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/base/Event.h"
#include "engine/scene/Scene.h"

/// Where scenes come from: content files, or a test.
class SceneSource {
 public:
  virtual ~SceneSource() = default;

  struct Description {
    std::string name;
    /// The installer that binds the scene's services; empty for a scene that has none of its own.
    std::string installer;
  };
  /// Scenes by build index, 0 first.
  virtual std::vector<Description> List() = 0;
  /// Reads ahead what `Fill` will need; runs on a worker thread.
  virtual void Prepare(const std::string& name) = 0;
  /// Makes the objects of the scene. They sleep until the scene's services have started.
  virtual void Fill(Scene& scene) = 0;
};

/// The scene that is played, and the change to another one.
class Scenes {
 public:
  /// Binds the services of a scene whose objects stand, but sleep.
  using Installer = std::function<void(Container& container, Scene& scene)>;

  virtual ~Scenes() = default;

  /// Once a scene has been built and its objects have woken.
  Event<Scene&> OnSceneLoaded;
  /// A scene ends: its services have been disposed of, its objects still stand.
  Event<Scene&> OnSceneEnding;

  virtual void SetInstaller(std::string name, Installer installer) = 0;

  virtual bool Has(std::string_view name) const = 0;
  virtual Scene& Active() = 0;
  /// At the end of this frame the scene replaces the active one. An unknown name or index is a fault of the set-up.
  virtual void Load(std::string_view name) = 0;
  virtual void Load(int buildIndex) = 0;
  /// Reads the scene on a worker while the active one goes on, then replaces that.
  virtual void LoadAsync(std::string_view name) = 0;

  /// As long as somebody keeps what this gives, the active scene stays and the next one waits: for answers from outside
  /// that belong to it.
  virtual std::shared_ptr<const void> HoldActive() = 0;

  /// What is here outlives the change of scenes; its components are made with the project's services.
  virtual Scene& Persistent() = 0;
  /// For a root object of a scene without services of its own: those would end before it.
  void KeepAcrossLoads(SceneObject& root) { Persistent().Adopt(root); }
};
