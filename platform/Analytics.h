#pragma once
#include <string>
#include <string_view>
#include <utility>
#include <vector>

#include "engine/compose/Container.h"

/// Tells the game's makers how it is played.
class Analytics {
 public:
  virtual ~Analytics() = default;
  using Parameters = std::vector<std::pair<std::string_view, std::string>>;
  virtual void LogEvent(std::string_view name, const Parameters& parameters = {}) = 0;
  virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
  /// Only the first value counts.
  virtual void SetOnceUserProperty(std::string_view name, std::string_view value) = 0;
};

/// Keeps everything on this machine: nobody is told.
void BindAnalytics(Container& container);
