#include "engine/base/Clock.h"
#include "engine/ui/Graphics.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/ghosts/GhostPlayerMap.h"
#include "game/level/ghosts/GhostPlayersController.h"
#include "tests/game/PlayFixture.h"

namespace {

constexpr float Side = PartSide;

TEST(GhostMapTest, PartsSideBySideAreNeighbours) {
  const glm::vec3 bridge(0, 0, 8);
  const auto map = GhostPlayerMapCreator::CreatePaletteMap(
      {{Side, 0, 45 + Side}, {Side, 0, 45}, {-Side, 0, 45}, {0, 0, 45}, {0, 0, 200}}, bridge);
  ASSERT_EQ(map.size(), 5u);
  EXPECT_EQ(map[0].startPosition, glm::vec3(0, 0, 45));
  EXPECT_EQ(map[1].startPosition.x, Side) << "of two that are equally far the first one";
  const auto neighbours = [&](std::size_t index) {
    std::vector<int> found;
    for (const auto& [next, path] : map[index].pathToNeighboards) found.push_back(next);
    return found;
  };
  EXPECT_EQ(neighbours(0), (std::vector{1, 2})) << "nobody drives across a corner";
  EXPECT_EQ(neighbours(1), (std::vector{0, 3}));
  EXPECT_EQ(neighbours(4), std::vector<int>{});
  const auto& path = map[0].pathToNeighboards.at(1);
  EXPECT_EQ(path[0], glm::vec3(0, 0, 45));
  EXPECT_EQ(path[2], map[1].startPosition);
}

class GhostTest : public PlayTest {
 protected:
  void Begin(int level, std::optional<int> ghosts) {
    Start({.level = level, .ghosts = ghosts});
    play->Start();
  }
  GhostPlayersController& Controller() { return Get<GhostPlayersController>(); }
};

/// Island, bridge or field: where a vehicle can drive.
bool IsOnLand(glm::vec3 place, LevelMapGenerator& level) {
  if (place.z > 22) {
    const glm::vec3 inside = level.NearestPlace(place);
    return glm::distance(inside, place) < 2 || std::abs(place.x) < 6 + 2 * (place.z - 22);
  }
  if (place.z > 9) return std::abs(place.x) < 2.5f;
  return std::abs(place.x) < 13 && place.z > -27;
}

TEST_F(GhostTest, OnlyTheStartOptionBringsThemAndOnce) {
  Begin(6, std::nullopt);
  EXPECT_TRUE(Controller().Ghosts().empty());
  Begin(6, 5);
  const std::size_t count = Controller().Ghosts().size();
  EXPECT_GE(count, 3u);
  EXPECT_LE(count, 5u);
  const int objects = program->GetScenes().Active().ObjectCount();
  Controller().CreateBots();
  EXPECT_EQ(Controller().Ghosts().size(), count);
  Controller().DestroyBots();
  Controller().CreateBots();
  EXPECT_TRUE(Controller().Ghosts().empty());
  play->Seconds(1);
  EXPECT_LT(program->GetScenes().Active().ObjectCount(), objects);
}

TEST_F(GhostTest, OneCanBeLed) {
  Begin(5, 3);
  const GhostPlayersController::Ghost& ghost = Controller().Ghosts().at(0);
  ghost.life->Stop();
  GhostPlayerController& controller = *ghost.controller;
  controller.SpawnPosition({0, 0, 40});
  controller.Show();
  const auto distance = [&](glm::vec3 goal) { return glm::distance(controller.Transform().Position(), goal); };
  const glm::vec3 goal(10, 0, 50);
  controller.MoveToPoint(goal);
  play->Until([&] { return distance(goal) < 0.5f; }, 40, "it is there");
  controller.MoveToPoint({0, 0, 40});
  play->Seconds(0.1);
  controller.StopMove();
  const glm::vec3 stopped = controller.Transform().Position();
  play->Seconds(1);
  EXPECT_EQ(distance(stopped), 0);

  const float before = controller.BladeSize();
  controller.Upgrade();
  controller.ChangeBody();
  controller.ChangeDetails();
  EXPECT_GE(controller.BladeSize(), before);
  controller.MaxUpgrade();
  const float best = controller.BladeSize();
  controller.ReturnToLevel();
  EXPECT_EQ(controller.BladeSize(), best) << "it never falls back, though players of this level have less";
}

TEST_F(GhostTest, TheyComeAndGoForHalfAnHour) {
  for (const int level : {4, 5, 6, 8}) {
    Begin(level, 20);
    const auto& ghosts = Controller().Ghosts();
    ASSERT_GE(ghosts.size(), 18u);
    ASSERT_LE(ghosts.size(), 20u);
    struct Seen {
      glm::vec3 place{0};
      double movedAt = 0;
      int trips = 0;
      bool isAway = false;
    };
    const Clock& clock = program->GetClock();
    const double start = clock.Time();
    std::vector<Seen> seen(ghosts.size(), {{}, start});
    while (clock.Time() < start + 30 * 60) {
      program->RunFrame(false);
      for (std::size_t i = 0; i < ghosts.size(); ++i) {
        const glm::vec3 place = ghosts[i].controller->Transform().Position();
        Seen& one = seen[i];
        if (place != one.place) one.movedAt = clock.Time();
        one.place = place;
        const bool isAway = ghosts[i].life->State() == GhostPlayerStateType::Off;
        if (std::exchange(one.isAway, isAway) && !isAway) ++one.trips;
        ASSERT_LT(clock.Time() - one.movedAt, 60) << "ghost " << i << " on level " << level;
        ASSERT_TRUE(IsOnLand(place, Get<LevelMapGenerator>()))
            << "ghost " << i << " on level " << level << " at " << place.x << " " << place.z << " in state "
            << static_cast<int>(ghosts[i].life->State());
      }
    }
    for (const Seen& one : seen) EXPECT_GT(one.trips, 0) << "level " << level;
  }
}

}  // namespace
