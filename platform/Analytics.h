#pragma once
#include <cstdint>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/compose/Container.h"

using AnalyticsValue = std::variant<std::int64_t, double, bool, std::string>;
using AnalyticsParameters = std::vector<std::pair<std::string, AnalyticsValue>>;

/// As people read it: 5, 2.5, true.
std::string ToText(const AnalyticsValue& value);

/// One of the services that are told how the game is played.
class AnalyticsPlugin {
 public:
  virtual ~AnalyticsPlugin() = default;
  /// False while it is still starting.
  virtual bool Initialized() const = 0;
  virtual void LogEvent(std::string_view name, const AnalyticsParameters& parameters) = 0;
  virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
  /// Only the first value counts.
  virtual void SetOnceUserProperty(std::string_view name, std::string_view value) = 0;
};

/// Tells all of them. What one cannot take yet waits for it: first what is known of the player, then the events.
class Analytics {
 public:
  virtual ~Analytics() = default;
  using Parameters = AnalyticsParameters;
  virtual void LogEvent(std::string_view name, const Parameters& parameters = {}) = 0;
  virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
  virtual void SetOnceUserProperty(std::string_view name, std::string_view value) = 0;
};
/// Hands everything to each AnalyticsPlugin of the container.
void BindAnalytics(Container& container);
