#include "game/daily/missions/OrderableMissionsDatabase.h"

#include <algorithm>

#include "game/daily/missions/DailyMissionsConditions.h"
#include "game/daily/missions/DailyMissionsDatabase.h"

namespace {

class OrderableMissionsDatabaseImpl final : public OrderableMissionsDatabase {
  using Cost = DailyMissionCost;
  using Row = OrderableDailyMission;

 public:
  OrderableMissionsDatabaseImpl(DailyMissionsRepository& repository, DailyMissionsDatabase& database,
                                DailyMissionsConditions& conditions)
      : repository_(repository), database_(database), conditions_(conditions) {}

  std::vector<const Row*> GetFirstOrderMissions() override {
    std::vector<const Row*> chosen;
    for (const Cost cost : DailyMissionsRepository::FirstCostOrder) {
      const Row* row = Find(cost, 0, [&chosen](DailyMissionTarget target) {
        return std::ranges::find(chosen, target, &Row::target) != chosen.end();
      });
      if (!row) continue;
      Data().LastIndex(cost) = row->id;
      chosen.push_back(row);
    }
    std::ranges::reverse(chosen);
    return chosen;
  }

  const Row* GetNextMission(const DailyMission& finishedMission) override {
    if (finishedMission.cost == Cost::Expensive && Count(Cost::Reward) <= 1) return Next(Cost::Reward);
    if (finishedMission.cost == Cost::Cheap && Count(Cost::Cheap) >= 1) return Next(Cost::Expensive);
    return Next(finishedMission.cost);
  }
  const Row* GetNextMission() override {
    return Next(Count(Cost::Reward) < 2 ? Cost::Reward : Count(Cost::Expensive) < 2 ? Cost::Expensive : Cost::Cheap);
  }

 private:
  DailyMissionsData& Data() const { return database_.Data(); }
  int Count(Cost cost) const {
    return static_cast<int>(std::ranges::count_if(Data().missions, [cost](const DailyMission& mission) {
      return mission.cost == cost && !mission.IsFinished();
    }));
  }
  bool IsRunning(DailyMissionTarget target) const {
    return std::ranges::any_of(Data().missions, [target](const DailyMission& mission) {
      return mission.target == target && !mission.IsFinished();
    });
  }

  /// The first one from this place on that makes sense, or null.
  template <class Check>
  const Row* Find(Cost cost, int first, const Check& isTaken) const {
    const auto found = std::ranges::find_if(repository_.DefaultOrder(), [&](const Row& row) {
      const bool isForBeginners = row.type == DailyMissionType::FinishedLevel1;
      return row.cost == cost && row.id >= first && row.targetValue <= conditions_.Remainder(row.target) &&
             !(isForBeginners && Data().Cycle(Cost::Cheap) > 1) && !isTaken(row.target);
    });
    return found == repository_.DefaultOrder().end() ? nullptr : &*found;
  }

  /// Of this cost if there is one, and of the one with the most kinds before the others.
  const Row* Next(Cost wanted) {
    for (const Cost cost : {wanted, Cost::Expensive, Cost::Cheap, Cost::Reward}) {
      const Row* row = NextOf(cost);
      if (!row) continue;
      Data().LastIndex(cost) = row->id;
      return row;
    }
    return nullptr;
  }
  const Row* NextOf(Cost cost) {
    const auto isRunning = [this](DailyMissionTarget target) { return IsRunning(target); };
    const bool isFirst = cost == Cost::Reward &&
                         std::ranges::find(Data().missions, Cost::Reward, &DailyMission::cost) == Data().missions.end();
    const Row* row = Find(cost, Data().LastIndex(cost) + (isFirst ? 0 : 1), isRunning);
    if (row) return row;
    ++Data().Cycle(cost);
    row = Find(cost, 0, isRunning);
    if (!row) --Data().Cycle(cost);  // a round without any is none
    return row;
  }

  DailyMissionsRepository& repository_;
  DailyMissionsDatabase& database_;
  DailyMissionsConditions& conditions_;
};

}  // namespace

void BindOrderableMissionsDatabase(Container& container) {
  container.Single<OrderableMissionsDatabaseImpl>().As<OrderableMissionsDatabase>();
}
