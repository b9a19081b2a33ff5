#pragma once
#include <vector>

#include "engine/base/EnumNames.h"
#include "game/basics/services/GameEvents.h"
#include "platform/Analytics.h"

class Clock;
class FirstSessionController;
class Player;
class StartProperties;

/// One value of an event. Enums are told by their names; further pairs stand where the event's keys have "...".
struct EventValue {
  template <class T>
  EventValue(const T& given) {
    if constexpr (std::is_enum_v<T>) {
      value = std::string(EnumName(given));
    } else if constexpr (std::is_same_v<T, bool>) {
      value = given;
    } else if constexpr (std::is_integral_v<T>) {
      value = static_cast<std::int64_t>(given);
    } else if constexpr (std::is_floating_point_v<T>) {
      value = static_cast<double>(given);
    } else if constexpr (std::is_same_v<T, AnalyticsParameters>) {
      more = given;
    } else {
      value = std::string(given);
    }
  }
  AnalyticsValue value;
  AnalyticsParameters more;
};

/// Reports what happens in the game. Every event has its line in GameEvents.h, which says what it is told with:
///
///   analytics_.Log(GameEvents::CarPartReceived, "garage", "arch", "gems");
class PelloramAnalytics final : public Initializable {
 public:
  PelloramAnalytics(Analytics& analytics, Player& player, StartProperties& properties, FirstSessionController& session,
                    Clock& clock)
      : analytics_(analytics), player_(player), properties_(properties), session_(session), clock_(clock) {}
  PelloramAnalytics(const PelloramAnalytics&) = delete;

  /// Keeps the time of the installation and reports the first launch.
  void Initialize() override;

  template <int Count, class... Values>
  void Log(const GameEvent<Count>& event, const Values&... values) {
    static_assert(sizeof...(Values) == Count, "GameEvents.h says which values this event has");
    Log(event.name, event.keys, {EventValue(values)...});
  }
  /// An event that has no line in the table, told with the current level.
  void LogEvent(std::string_view name, AnalyticsParameters more = {});
  /// What is known of the player, told with every later event.
  void SetUserProperty(std::string_view name, std::string_view value) { analytics_.SetUserProperty(name, value); }
  /// Only the first value counts.
  void SetOnceUserProperty(std::string_view name, std::string_view value) {
    analytics_.SetOnceUserProperty(name, value);
  }

 private:
  void Log(std::string_view name, std::string_view keys, const std::vector<EventValue>& values);
  Analytics& analytics_;
  Player& player_;
  StartProperties& properties_;
  FirstSessionController& session_;
  Clock& clock_;
};
void BindPelloramAnalytics(Container& container);
