#include "game/basics/services/Bootstrap.h"

#include "engine/base/EnumNames.h"
#include "engine/base/Log.h"
#include "game/basics/services/RemoteConfig.h"

Routine BootstrapComponent::Begin() {
  const Answer<bool> platform = services_.Initialize("production");
  if (co_await UntilFor(ServicesPatience, [&] { return platform.IsThere(); }) == 0 || platform.HasFailed()) {
    LogError("The platform's services did not start: {}", platform.Error());
  }

  const Answer<AppServices::DependencyStatus> status = services_.CheckAndFixDependencies();
  co_await UntilFor(ServicesPatience, [&] { return status.IsThere(); });
  if (!status.IsThere() || status.HasFailed()) {
    servicesState_ = ::ServicesInitState::Faulted;
    remoteState_ = ::RemoteConfigState::Faulted;
    LogError("The application services did not start: {}", status.Error());
  } else if (status.Value() == AppServices::DependencyStatus::Available) {
    servicesState_ = ::ServicesInitState::Loaded;
    Object().StartRoutine(FetchAndActivateRemoteConfig());
  } else {
    servicesState_ = ::ServicesInitState::Faulted;
    LogError("Could not resolve all AppServices dependencies: {}", EnumName(status.Value()));
  }

  if (SceneObject* context = sceneContext.Get()) context->SetActive(true);
}

Routine BootstrapComponent::FetchAndActivateRemoteConfig() {
  values_.SetDefaults(DefaultRemoteValues());
  const Answer<bool> fetched = values_.FetchAndActivate();
  co_await Until([&] { return fetched.IsThere(); });
  if (fetched.HasFailed()) reporter_.Report(fetched.Error());
  const bool hasNew = !fetched.HasFailed() && fetched.Value();
  remoteState_ = hasNew ? ::RemoteConfigState::Loaded : ::RemoteConfigState::Faulted;
}

void DontDestroySDKSceneObject::OnWake() {
  if (scenes_.Persistent().FindRoot(Object().Name())) return Object().Destroy();
  scenes_.KeepAcrossLoads(Object());
}
