#include "game/basics/services/PelloramAnalytics.h"

#include "game/basics/core/FirstSession.h"
#include "game/basics/core/Player.h"
#include "game/basics/core/StartProperties.h"

void PelloramAnalytics::Initialize() {
  if (properties_.InstallTimestamp().empty()) {
    const std::int64_t seconds = (clock_.UtcNow().Ticks() - DateTime::UnixEpochTicks) / DateTime::TicksPerSecond;
    properties_.InstallTimestamp.Set(std::to_string(seconds));
  }
  if (session_.IsFirstSession()) Log(GameEvents::FirstLaunch);
}

void PelloramAnalytics::LogEvent(std::string_view name, AnalyticsParameters more) {
  more.insert(more.begin(), {"level", std::int64_t{player_.LevelIndex() + 1}});
  analytics_.LogEvent(name, more);
}

void PelloramAnalytics::Log(std::string_view name, std::string_view keys, const std::vector<EventValue>& values) {
  AnalyticsParameters parameters;
  auto given = values.begin();
  while (!keys.empty()) {
    const EventKey key = EventKey::Next(keys);
    if (key.name == "...") {
      parameters.insert(parameters.end(), given->more.begin(), given->more.end());
      ++given;
    } else if (key.IsGiven()) {
      parameters.emplace_back(key.name, (given++)->value);
    } else if (key.source.empty()) {
      parameters.emplace_back(key.name, std::int64_t{player_.LevelIndex() + 1});
    } else if (key.source == "$gems") {
      parameters.emplace_back(key.name, player_.DiamondAmount());
    } else if (key.source == "$stage") {
      parameters.emplace_back(key.name, std::int64_t{player_.BladeStageIndex() + 1});
    } else {
      parameters.emplace_back(key.name, std::string(key.source));
    }
  }
  analytics_.LogEvent(name, parameters);
}

void BindPelloramAnalytics(Container& container) {
  container.Single<PelloramAnalytics>();
}
