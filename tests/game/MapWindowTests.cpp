#include <set>

#include "game/basics/core/Player.h"
#include "game/journey/map/MapChangerStart.h"
#include "game/journey/map/MapLevelDatabase.h"
#include "game/journey/map/MapParts.h"
#include "game/journey/map/MapPlayerModelView.h"
#include "game/journey/map/MapScene.h"
#include "game/journey/map/MapTransition.h"
#include "tests/game/PlayFixture.h"

namespace {

/// The open map over a record of so many levels.
class MapWindowTest : public PlayTest {
 protected:
  void SetUp() override { Begin(); }
  void Open(int levels, int levelIndex) {
    MapLevelsData record;
    record.ExtendTo(levels - 1);
    auto& properties = Get<Player>();
    properties.LevelsInfo.Set(record.Write());
    properties.LevelIndex.Set(levelIndex);
    properties.HighestAvailableLevelIndex.Set(levels - 1);
    Get<MapChangerStart>().Show();
    auto& scene = Get<Scene>();
    SceneObject& root = scene.FindFirst<MapReferenceHolder>(true)->Object();
    map = &scene.ServicesOf(root);
    parts = &map->Get<MapPartController>();
  }
  void Close() {
    Get<MapChangerStart>().Hide();
    play->Seconds(0.02);
  }

  /// By so many parts; below 0: back.
  void Scroll(int count) {
    const float way = count > 0 ? -60.f : 60.f;
    for (int i = 0; i < std::abs(count) * 31; ++i) {
      map->Get<MapControlPanelComponent>().Drag({{0, 0}, {0, way}});
      ASSERT_NO_FATAL_FAILURE(Check());
    }
  }
  void Check() {
    const int player = map->Get<GeneralMapLevelDatabase>().GeneralMapLevelIndex();
    int next = parts->FirstMapLevelView().GeneralLevelIndex();
    for (const MapPartView* part : parts->Parts()) {
      for (MapLevelView* place : part->MapLevelViews()) {
        ASSERT_EQ(place->GeneralLevelIndex(), next);
        ASSERT_EQ(&parts->GetLevelViewByLevelIndex(next++), place);
      }
    }
    const SceneObject& car = map->Get<MapPlayerModelView>().CarModelTransform();
    ASSERT_EQ(car.IsActive(), parts->IsLevelInParts(player));
    MapLevelView& current = parts->CurrentMapLevelView();
    ASSERT_EQ(current.GeneralLevelIndex(), player);
    if (car.IsActive()) {
      ASSERT_LT(glm::distance(car.Position(), current.LevelViewButton().ButtonTransform().Position()), 0.01f);
    }
  }
  /// Each step of a way leads to a neighbour.
  void CheckWaysTo(MapLevelView& goal) {
    auto& paths = map->Get<MapPlayerPathController>();
    MapLevelView& current = parts->CurrentMapLevelView();
    const std::vector<glm::vec3> way = parts->IsLevelInParts(current.GeneralLevelIndex())
                                           ? paths.GetPath(current, goal)
                                           : paths.GetCutPath(current, goal).points;
    for (std::size_t i = 1; i < way.size(); ++i) ASSERT_NEAR(glm::distance(way[i], way[i - 1]), 24, 0.1);
    ASSERT_EQ(way.back(), goal.LevelViewButton().ButtonTransform().Position());
  }

  Container* map = nullptr;
  MapPartController* parts = nullptr;
};

TEST_F(MapWindowTest, ShowsPlacesInOrderFromEndToEnd) {
  for (int levels = 1; levels <= 30; ++levels) {
    for (const int player : std::set<int>{0, levels / 2, levels - 1}) {
      SCOPED_TRACE(fmt::format("{} levels, the player is on {}", levels, player));
      Open(levels, player);
      const int all = levels / 3 + 3;
      ASSERT_NO_FATAL_FAILURE(Scroll(-all));
      EXPECT_TRUE(parts->Parts()[0]->IsEmpty());
      EXPECT_EQ(parts->FirstMapLevelView().GeneralLevelIndex(), 0);
      ASSERT_NO_FATAL_FAILURE(CheckWaysTo(parts->FirstMapLevelView()));
      ASSERT_NO_FATAL_FAILURE(Scroll(all));
      EXPECT_TRUE(parts->Parts()[2]->IsEmpty());
      EXPECT_EQ(parts->LastMapLevelView().GeneralLevelIndex() / 4, (levels + (levels - 1) / 3 - 1) / 4);
      ASSERT_NO_FATAL_FAILURE(CheckWaysTo(parts->LastMapLevelView()));
      Close();
    }
  }
}

TEST_F(MapWindowTest, KeepsTwelvePlacesOfThousands) {
  Open(5000, 4000);
  ASSERT_NO_FATAL_FAILURE(Scroll(-4));
  ASSERT_NO_FATAL_FAILURE(Scroll(8));
  EXPECT_LE(Get<Scene>().FindAll<MapLevelView>().size(), 12U);
}

TEST_F(MapWindowTest, RollsOnAfterAPullAndStopsUnderAFinger) {
  Open(60, 30);
  auto& panel = map->Get<MapControlPanelComponent>();
  const SceneObject& land = *map->Get<MapReferenceHolder>().parent;
  panel.PointerDown({});
  panel.Drag({{0, 0}, {0, 20}});
  panel.PointerUp({});
  const float pulled = land.LocalPosition().x;
  play->Seconds(0.3);
  EXPECT_GT(land.LocalPosition().x, pulled + 1);
  panel.PointerDown({});
  const float held = land.LocalPosition().x;
  play->Seconds(0.2);
  panel.PointerUp({});
  play->Seconds(0.5);
  EXPECT_EQ(land.LocalPosition().x, held);
}

/// A finger on a place's button.
void TapPlace(Play& play, int position) {
  auto& scene = play.Get<Scene>();
  const auto& camera = *scene.FindFirst<MapReferenceHolder>()->camera;
  for (const MapLevelView* place : scene.FindAll<MapLevelView>()) {
    if (place->GeneralLevelIndex() != position) continue;
    const glm::vec3 button = place->LevelViewButton().ButtonTransform().Position();
    const glm::vec2 onScreen = camera.WorldToScreen(button, play.Get<ViewSystem>().Aspect());
    return play.TapAt(onScreen * play.GetProgram().Ui().CanvasSize());
  }
  throw PlayError("That place isn't in sight");
}

TEST_F(PlayTest, APassedLevelCanBePlayedAgainFromTheMap) {
  Begin();
  play->ChangeLevel(5);
  play->Start();
  for (const int level : {4, 5}) {  // back, and on again
    Get<MapTransitionController>().ShowMap();
    play->Seconds(2);
    TapPlace(*play, level);  // places count from 0, and a bonus place comes before it
    play->Seconds(0.1);
    EXPECT_FALSE(program->Ui().Find("Area/TravelNext")) << "nothing answers on the way";
    play->Until([&] { return Value("LevelIndex") == level - 1; }, 30, "the other level");
    play->Seconds(0.5);
    play->Start();
    EXPECT_EQ(Value("HighestAvailableLevelIndex"), 4);
  }
}

}  // namespace
