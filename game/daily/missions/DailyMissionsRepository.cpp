#include "game/daily/missions/DailyMissionsRepository.h"

#include <algorithm>

DailyMissionsRepository::DailyMissionsRepository(Content& content)
    : rows_(content.Table<OrderableDailyMission>("missions")) {
  std::array<int, 3> counts{};
  for (OrderableDailyMission& row : rows_) row.id = counts[static_cast<std::size_t>(row.cost)]++;
}

int DailyMissionsRepository::Count(DailyMissionCost cost) const {
  return static_cast<int>(std::ranges::count(rows_, cost, &OrderableDailyMission::cost));
}

const OrderableDailyMission* DailyMissionsRepository::Find(DailyMissionType type,
                                                           std::optional<DailyMissionCost> cost) const {
  const auto found = std::ranges::find_if(
      rows_, [&](const auto& row) { return row.type == type && row.cost == cost.value_or(row.cost); });
  return found == rows_.end() ? nullptr : &*found;
}
