#include "game/services/PelloramAnalytics.h"

#include "game/core/Calendar.h"
#include "game/core/GameProperties.h"

void PelloramAnalytics::Initialize() {
  if (properties_.InstallTimestamp().empty()) {
    const std::int64_t seconds = (clock_.UtcNow().Ticks() - DateTime::UnixEpochTicks) / DateTime::TicksPerSecond;
    properties_.InstallTimestamp.Set(std::to_string(seconds));
  }
  if (session_.IsFirstSession()) Log(GameEvents::FirstLaunch);
}

void PelloramAnalytics::LogEvent(std::string_view name, AnalyticsParameters more) {
  more.insert(more.begin(), {"level", std::int64_t{properties_.LevelIndex() + 1}});
  analytics_.LogEvent(name, more);
}

void PelloramAnalytics::Log(std::string_view name, std::string_view keys, const std::vector<EventValue>& values) {
  AnalyticsParameters parameters;
  auto given = values.begin();
  while (!keys.empty()) {
    const std::size_t end = std::min(keys.find(", "), keys.size());
    const std::string_view key = keys.substr(0, end);
    const std::size_t source = key.find('=');
    const std::string_view from = source == std::string_view::npos ? "" : key.substr(source + 1);
    keys.remove_prefix(std::min(end + 2, keys.size()));

    if (key == "...") {
      parameters.insert(parameters.end(), given->more.begin(), given->more.end());
      ++given;
    } else if (key == "level") {
      parameters.emplace_back("level", std::int64_t{properties_.LevelIndex() + 1});
    } else if (from == "$gems") {
      parameters.emplace_back(key.substr(0, source), static_cast<double>(properties_.DiamondAmount()));
    } else if (from == "$stage") {
      parameters.emplace_back(key.substr(0, source), std::int64_t{properties_.BladeStageIndex() + 1});
    } else if (from.empty() || from == "?") {
      parameters.emplace_back(key.substr(0, source), (given++)->value);
    } else {
      parameters.emplace_back(key.substr(0, source), std::string(from));
    }
  }
  analytics_.LogEvent(name, parameters);
}

void BindPelloramAnalytics(Container& container) {
  container.Single<PelloramAnalytics>();
}
