#pragma once
#include <string>

#include "engine/base/Answer.h"
#include "engine/compose/Container.h"

/// How long the start waits for a service that keeps silent, seconds.
inline constexpr double ServicesPatience = 5;

/// The platform's services for applications: everything else outside stands on them.
class AppServices {
 public:
  virtual ~AppServices() = default;

  enum class DependencyStatus { Available, UnavailableDisabled, UnavailableMissing, UnavailableUpdateRequired };

  /// `environment`: which set of data the services use, such as "production".
  virtual Answer<bool> Initialize(const std::string& environment) = 0;
  virtual Answer<DependencyStatus> CheckAndFixDependencies() = 0;

  /// Secret: proves to the services that a request comes from this installation.
  virtual Answer<std::string> InstallationToken() = 0;
  virtual Answer<std::string> InstallationId() = 0;
  virtual Answer<std::string> AnalyticsInstanceId() = 0;
};

/// Answers at once, as services that are there and know nobody.
void BindAppServices(Container& container);
