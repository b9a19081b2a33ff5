#include "engine/physics/Body.h"
#include "engine/view/Camera.h"
#include "game/level/camera/CameraFollow.h"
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
  play->Seconds(1);
  float hardest = 0;  // change of its speed, units a frame
  glm::vec3 before = Place(), way{0};
  for (const glm::vec2 stick : {glm::vec2(0, 1), glm::vec2(0, -1)}) {
    for (int i = 0; i < 150; ++i) {
      play->Stick(stick, 1 / 60.0);
      const glm::vec3 now = Place();
      hardest = std::max(hardest, glm::distance(now - before, way));
      way = now - before;
      before = now;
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

TEST_F(CameraTest, ALookAtTheWorkshopEndsThereAndFollowingGoesOnFromThere) {
  const glm::vec3 usual = Place(), workshop(7.79f, 21.6f, -35.49f);
  Get<CameraFollow>().SetIsFollow(false);
  Get<CameraFollow>().LookCameraPosition();
  play->Seconds(0.6);
  EXPECT_LT(glm::distance(Place(), workshop), 0.01f);
  Get<CameraFollow>().SetIsFollow(true);
  play->Seconds(1 / 60.0);
  EXPECT_LT(glm::distance(Place(), workshop), 2);
  play->Seconds(4);
  EXPECT_LT(glm::distance(Place(), usual), 0.1f);
}

}  // namespace
