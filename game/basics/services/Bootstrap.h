#pragma once
#include "engine/base/Routine.h"
#include "engine/content/Fields.h"
#include "engine/scene/Scenes.h"
#include "platform/AppServices.h"
#include "platform/CrashReporter.h"
#include "platform/RemoteValues.h"

enum class ServicesInitState { Faulted = 0, Loaded = 1, Loading = 2 };
enum class RemoteConfigState { Faulted = 0, Loaded = 1, Loading = 2 };

/// How far the outside services have come.
class ServicesStatus {
 public:
  virtual ~ServicesStatus() = default;
  virtual ::ServicesInitState ServicesInitState() const = 0;
  virtual ::RemoteConfigState RemoteConfigState() const = 0;
  bool ServicesInitialized() const { return ServicesInitState() == ::ServicesInitState::Loaded; }
};

/// Stands on the object "SDK": asks the outside services to start, then lets the game's own begin. A service that keeps
/// silent holds nothing up.
class BootstrapComponent final : public Component, public ServicesStatus {
 public:
  BootstrapComponent(AppServices& services, RemoteValues& values, CrashReporter& reporter)
      : services_(services), values_(values), reporter_(reporter) {}

  /// Switched on at the end: the services of the whole game.
  OptionalRef<SceneObject> sceneContext;
  FIELDS(sceneContext)

  ::ServicesInitState ServicesInitState() const override { return servicesState_; }
  ::RemoteConfigState RemoteConfigState() const override { return remoteState_; }
  void OnStart() override { Object().StartRoutine(Begin()); }

 private:
  Routine Begin();
  Routine FetchAndActivateRemoteConfig();

  AppServices& services_;
  RemoteValues& values_;
  CrashReporter& reporter_;
  ::ServicesInitState servicesState_ = ::ServicesInitState::Loading;
  ::RemoteConfigState remoteState_ = ::RemoteConfigState::Loading;
};

/// Survives the change of scenes. A second one, from a start-up scene that is loaded again, removes itself.
class DontDestroySDKSceneObject final : public Component {
 public:
  explicit DontDestroySDKSceneObject(Scenes& scenes) : scenes_(scenes) {}
  void OnWake() override;

 private:
  Scenes& scenes_;
};
