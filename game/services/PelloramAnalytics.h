#pragma once
#include "platform/Analytics.h"

class GameProperties;

/// What happens on a level, told with the level's number.
class PelloramAnalytics {
 public:
  PelloramAnalytics(Analytics& analytics, GameProperties& properties)
      : analytics_(analytics), properties_(properties) {}
  PelloramAnalytics(const PelloramAnalytics&) = delete;

  void LogEvent(std::string_view name, Analytics::Parameters more = {});

 private:
  Analytics& analytics_;
  GameProperties& properties_;
};
