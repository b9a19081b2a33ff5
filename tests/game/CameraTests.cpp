#include "engine/physics/Body.h"
#include "engine/view/Camera.h"
#include "game/level/collecting/CollectableHandler.h"
#include "game/level/collecting/CollectablesFactory.h"
#include "tests/game/PlayFixture.h"

namespace {

class CameraTest : public PlayTest {
 protected:
  void SetUp() override { Begin(); }
  glm::vec3 Place() { return Get<Camera>().Object().Position(); }
};

TEST_F(CameraTest, ItGlidesFromOneViewToTheNext) {
  play->Drive({0, 4});
  float hardest = 0;  // change of its speed, units a frame
  glm::vec3 before = Place(), way{0};
  const auto look = [&] {
    const glm::vec3 now = Place();
    hardest = std::max(hardest, glm::distance(now - before, way));
    way = now - before;
    before = now;
    return false;
  };
  play->Seconds(1);
  before = Place();
  for (const glm::vec2 stick : {glm::vec2(0, 1), glm::vec2(0, -1)}) {
    for (int i = 0; i < 150; ++i) {
      play->Stick(stick, 1 / 60.0);
      look();
    }
  }
  EXPECT_LT(hardest, 0.12f);
}

TEST_F(CameraTest, ATallLoadIsSeenWhole) {
  const float usual = Place().y;
  for (int i = 0; i < 450; ++i) {
    SceneObject& cube = Get<CollectablesFactory>().CreateCube(0);
    cube.Get<Body>()->SetEnabled(false);
    Get<CollectableHandler>().OnForceCubeToBeCollected(cube);
  }
  play->Seconds(4);
  EXPECT_GT(Place().y, usual * 1.05f);
}

}  // namespace
