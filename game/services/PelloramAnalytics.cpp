#include "game/services/PelloramAnalytics.h"

#include "game/core/GameProperties.h"

void PelloramAnalytics::LogEvent(std::string_view name, Analytics::Parameters more) {
  more.insert(more.begin(), {"level", std::to_string(properties_.LevelIndex() + 1)});
  analytics_.LogEvent(name, more);
}
