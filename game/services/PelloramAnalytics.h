#pragma once
#include "game/core/GameProperties.h"
#include "platform/Analytics.h"

/// What happens on a level, told with the level's number.
class PelloramAnalytics {
 public:
  PelloramAnalytics(Analytics& analytics, GameProperties& properties)
      : analytics_(analytics), properties_(properties) {}
  PelloramAnalytics(const PelloramAnalytics&) = delete;

  void LogEvent(std::string_view name, Analytics::Parameters more = {}) {
    more.insert(more.begin(), {"level", std::to_string(properties_.LevelIndex() + 1)});
    analytics_.LogEvent(name, more);
  }

 private:
  Analytics& analytics_;
  GameProperties& properties_;
};
