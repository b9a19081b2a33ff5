#pragma once
#include <initializer_list>
#include <string>
#include <string_view>
#include <utility>

#include "engine/compose/Container.h"

/// Tells the game's makers how it is played.
class Analytics {
 public:
  virtual ~Analytics() = default;
  using Parameters = std::initializer_list<std::pair<std::string_view, std::string>>;
  virtual void LogEvent(std::string_view name, Parameters parameters = {}) = 0;
  virtual void SetUserProperty(std::string_view name, std::string_view value) = 0;
  /// Only the first value counts.
  virtual void SetOnceUserProperty(std::string_view name, std::string_view value) = 0;
};

/// Keeps everything on this machine: nobody is told.
void BindAnalytics(Container& container);
