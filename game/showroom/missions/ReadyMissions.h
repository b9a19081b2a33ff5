#pragma once
#include "engine/content/Content.h"
#include "game/basics/core/JsonFiles.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/showroom/calendars/DayTimer.h"
#include "game/showroom/kit/ScreenProperties.h"
#include "game/showroom/missions/MissionDays.h"

namespace Kit {

/// The missions of the day, as they are kept.
class ReadyMissions {
 public:
  /// `table`: in content/tables, for a player who has none yet.
  ReadyMissions(std::string_view table, Content& content, KeyValueStore& store, SavedData& saved, DayTimer& timer,
                ScreenProperties& properties, PelloramAnalytics& analytics, CrashReporter& reporter);
  ReadyMissions(const ReadyMissions&) = delete;

  Event<int> OnChangedNumberOfMissions;  // with how many wait for their prize to be taken
  Event<> OnNextDay;

  MissionForDay& Day() { return container_.CurrentMissionsForDay(); }
  /// The player has done so much more of what all missions of a task ask for.
  void SetValue(int task, int value);
  void ClearValue(int task);
  void NextDay();
  /// One of the day's prizes was taken: kept together with it.
  void CountPrize();
  /// Whether the screen should come by itself: on a new day, and while a prize waits.
  bool IsShowScreen();

  bool IsOpenYet() const { return properties_.Level() >= LevelShow; }

 private:
  static constexpr int LevelShow = 1;  // index of the first level with missions
  void Begin();
  void Save();
  ClassSaverToJson file_;
  SavedData& saved_;
  DayTimer& timer_;
  ScreenProperties& properties_;
  PelloramAnalytics& analytics_;
  MissionsForDayContainer container_;
  Subscriptions subscriptions_;
};

/// With the timer of its days. `table`: the kit's own missions, or those in the game's money.
void BindReadyMissions(Container& container, std::string_view table = "kitMissions");

}  // namespace Kit
