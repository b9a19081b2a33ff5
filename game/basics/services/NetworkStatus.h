#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Whether the device is online. Looks once a second.
class NetworkStatus {
 public:
  virtual ~NetworkStatus() = default;
  virtual bool Available() const = 0;
  Event<bool> OnAvailabilityChanged;  // also in the first second, when it is online then
};
void BindNetworkStatus(Container& container);
