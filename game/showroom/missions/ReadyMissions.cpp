#include "game/showroom/missions/ReadyMissions.h"

#include "engine/base/Files.h"

namespace Kit {

static std::vector<MissionForDay> ReadDays(Content& content, std::string_view table) {
  const std::string path = fmt::format("tables/{}.txt", table);
  try {
    auto days = ParseMissionDays(Files::Read(content.Folder() / path).value_or(""));
    if (!days.empty()) return days;
  } catch (const std::runtime_error& error) {
    throw ContentError(fmt::format("{}, {}", path, error.what()));
  }
  throw ContentError(path + " has no days");
}

ReadyMissions::ReadyMissions(std::string_view table, Content& content, KeyValueStore& store, SavedData& saved,
                             DayTimer& timer, ScreenProperties& properties, PelloramAnalytics& analytics,
                             CrashReporter& reporter)
    : file_(store, "MissionsForDayContainerImpl"),
      saved_(saved),
      timer_(timer),
      properties_(properties),
      analytics_(analytics) {
  try {
    container_ = file_.GetDeserializingClass<MissionsForDayContainer>();
  } catch (const std::exception& error) {
    reporter.Report(error);
  }
  if (container_.IsSound()) {
    if (timer_.IsOver(Day().dateStart)) NextDay();
  } else {
    container_ = {ReadDays(content, table), 0};
    Begin();
  }
  subscriptions_.On(timer.NewDay, [this] { NextDay(); });
}

void ReadyMissions::Begin() {
  Day().dateStart = timer_.Stamp();
  analytics_.Log(GameEvents::DailyMissionStarted, Day().currentMissionName);
  Save();
}

void ReadyMissions::NextDay() {
  container_.NextMissionsDay();
  Begin();
  OnNextDay.Raise();
}

void ReadyMissions::SetValue(int task, int value) {
  Day().SetValueMission(task, value);
  Save();
  OnChangedNumberOfMissions.Raise(Day().CountWaiting());
}

void ReadyMissions::ClearValue(int task) {
  Day().ClearMissionProgress(task);
  Save();
}

void ReadyMissions::CountPrize() {
  Day().CountPrize();
  Save();
  saved_.SaveSoon();
}

void ReadyMissions::Save() {
  file_.SerializingClass(container_);
}

bool ReadyMissions::IsShowScreen() {
  if (!IsOpenYet()) return false;
  const bool isNew = !std::exchange(Day().firstShowing, true);
  if (isNew) Save();
  return isNew || Day().CountWaiting() > 0;
}

void BindReadyMissions(Container& container, std::string_view table) {
  container.Single<DayTimer>();
  container.Single<ReadyMissions>([table](Container& services) { return services.Construct<ReadyMissions>(table); });
}

}  // namespace Kit
