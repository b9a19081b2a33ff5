#pragma once
#include <string_view>

#include "platform/Analytics.h"

/// A service outside that takes events. Each wants them in a form of its own.
class AnalyticsService {
 public:
  virtual ~AnalyticsService() = default;
  virtual void LogEvent(std::string_view name, const AnalyticsParameters& parameters) = 0;
  virtual void SetUserProperty(std::string_view name, const AnalyticsValue& value) = 0;
  virtual void SetOnceUserProperty(std::string_view name, const AnalyticsValue& value) = 0;
};
class ProductAnalyticsService : public AnalyticsService {
 public:
  /// Offline it keeps to itself what it is told.
  virtual void Start(bool /*offline*/) {}
  /// Also before Start: until then it stays on the device.
  virtual void SetUserId(const std::string& /*id*/) {}
};
class AppAnalyticsService : public AnalyticsService {};
/// Only hears of a few levels.
class SocialAnalyticsService {
 public:
  virtual ~SocialAnalyticsService() = default;
  /// The player has come, or come back.
  virtual void ActivateApp() = 0;
  virtual void AchievedLevel(std::int64_t level) = 0;
};

/// Nobody is told.
void BindAnalyticsServices(Container& container);
