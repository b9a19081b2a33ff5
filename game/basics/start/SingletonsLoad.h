#pragma once
#include "engine/base/Event.h"
#include "engine/base/Routine.h"
#include "engine/compose/Container.h"

/// One step of the start, to its end.
class Flow {
 public:
  virtual ~Flow() = default;
  virtual Routine Proceed() = 0;
};
class AnalyticsIdFlow : public Flow {};
class AttributionFlow : public Flow {};
class GDPRFlow : public Flow {};
class ATTFlow : public Flow {};
class RemoteConfigFlow : public Flow {};
class AdSdkFlow : public Flow {};
class NotificationsAuthorizationFlow : public Flow {};

/// Runs the steps of the start one after another, behind the splash. One that fails is reported, and the next one
/// follows: no service outside keeps anybody from playing.
class SingletonsLoad {
 public:
  virtual ~SingletonsLoad() = default;
  virtual bool Loaded() const = 0;
  Event<> OnLoaded;  // once
};
void BindSingletonsLoad(Container& container);
