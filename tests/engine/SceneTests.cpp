#include "engine/scene/Scene.h"

#include "tests/engine/EngineFixture.h"

namespace {

struct Noter : Component {
  explicit Noter(Clock&) {}
  std::string* notes = nullptr;
  void OnWake() override { Note("wake"); }
  void OnEnable() override { Note("on"); }
  void OnStart() override { Note("start"); }
  void OnUpdate() override { Note("update"); }
  void OnDisable() override { Note("off"); }
  void OnDestroy() override { Note("destroy"); }
  void Note(const std::string& what) { *notes += Object().Name() + ":" + what + " "; }
};

}  // namespace

class SceneTest : public EngineTest {
 protected:
  ~SceneTest() override { runner.End(); }

  SceneObject& Noting(const std::string& name, SceneObject* parent = nullptr) {
    SceneObject& object = scene().Create(name, parent);
    object.Add<Noter>([this](Noter& noter) { noter.notes = &notes; });
    return object;
  }
  std::string notes;
};

TEST_F(SceneTest, CallbacksFollowTheSwitchesOfObjectAndParents) {
  Begin();
  SceneObject& parent = Noting("p");
  SceneObject& child = Noting("c", &parent);
  Frames(1);
  EXPECT_EQ(notes, "p:wake p:on c:wake c:on p:start c:start p:update c:update ");
  notes.clear();
  parent.SetActive(false);
  EXPECT_TRUE(child.IsActive());
  EXPECT_FALSE(child.IsActiveInScene());
  child.SetActive(false);
  parent.SetActive(true);
  Frames(1);
  EXPECT_EQ(notes, "p:off c:off p:on p:update ");
  notes.clear();
  const Ref<SceneObject> ref = child;
  parent.Destroy();
  EXPECT_EQ(notes, "p:off c:destroy p:destroy ");
  EXPECT_FALSE(ref);
  EXPECT_EQ(parent.ChildCount(), 1);  // until the frame has ended
  Frames(1);
  EXPECT_EQ(scene().ObjectCount(), 0);
}

TEST_F(SceneTest, WorldPlacesSurviveANewParentWhenAskedTo) {
  Begin();
  SceneObject& parent = scene().Create("parent");
  parent.SetPosition({10, 0, 0});
  parent.SetLocalRotation(FromEuler({0, 90, 0}));
  parent.SetLocalScale(glm::vec3(2));
  SceneObject& child = scene().Create("child");
  child.SetPosition({10, 0, -4});
  child.SetParent(&parent);
  EXPECT_NEAR(glm::distance(child.Position(), {10, 0, -4}), 0, 1e-4);
  EXPECT_NEAR(glm::distance(child.LocalPosition(), {2, 0, 0}), 0, 1e-4);  // ahead of the world is the parent's left
  child.SetParent(nullptr, SceneObject::Keep::LocalPose);
  EXPECT_NEAR(glm::distance(child.Position(), {2, 0, 0}), 0, 1e-4);
}

TEST_F(SceneTest, AnglesTurnAsTheWorldDoes) {
  const glm::vec3 right = FromEuler({0, 90, 0}) * glm::vec3(0, 0, 1);
  EXPECT_NEAR(glm::distance(right, {1, 0, 0}), 0, 1e-5);
  const glm::vec3 down = FromEuler({40, 0, 0}) * glm::vec3(0, 0, 1);
  EXPECT_LT(down.y, 0);  // a positive pitch looks down
  EXPECT_NEAR(SignedAngle({0, 0, 1}, {1, 0, 0}, {0, 1, 0}), 90, 1e-3);
  for (const glm::vec3 angles : {glm::vec3(10, 20, 30), glm::vec3(300, 200, 100), glm::vec3(90, 45, 0)}) {
    EXPECT_NEAR(AngleBetween(FromEuler(ToEuler(FromEuler(angles))), FromEuler(angles)), 0, 0.1);
  }
  EXPECT_NEAR(glm::distance(LookRotation({1, 0, 1}) * glm::vec3(0, 0, 1), glm::normalize(glm::vec3(1, 0, 1))), 0, 1e-5);
}

TEST_F(SceneTest, WhatJoinsADestroyedObjectEndsWithIt) {
  Begin();
  SceneObject& parent = scene().Create("Parent");
  Ref<SceneObject> moved = Noting("Moved"), kept = scene().Create("Kept");
  Frames(1);
  notes.clear();
  parent.Destroy();
  moved->SetParent(&parent);
  Noting("Made", &parent);
  EXPECT_EQ(notes, "Moved:off Moved:destroy ");
  EXPECT_FALSE(moved);
  scene().Create("Child", &*kept).Destroy();
  scenes.KeepAcrossLoads(*kept);
  kept->Destroy();
  Frames(2);
  EXPECT_EQ(notes, "Moved:off Moved:destroy ");
  EXPECT_EQ(scene().ObjectCount() + scenes.Persistent().ObjectCount(), 0);
}

TEST_F(SceneTest, ScenesChangeAtTheEndOfTheFrameAndKeepWhatPersists) {
  Begin();
  std::string order;
  Subscriptions subscriptions;
  struct Service final : Disposable {
    explicit Service(std::string& order) : order(order) {}
    void Dispose() override { order += "disposed "; }
    std::string& order;
  };
  scenes.SetInstaller("Play", [&](Container& container, Scene& scene) {
    order += "install " + scene.Name() + " ";
    container.Single<Service>([&](Container&) { return std::make_unique<Service>(order); });
  });
  subscriptions.On(scenes.OnSceneLoaded, [&](Scene& scene) { order += "loaded " + scene.Name() + " "; });
  SceneObject& kept = Noting("Kept");
  scenes.KeepAcrossLoads(kept);
  Noting("Gone");
  Tweens& tweens = runner.EngineServices().Get<Tweens>();
  const TweenId ofScene = tweens.Start(Tween(9, [](float) {})), ofKept = tweens.Start(Tween(9, [](float) {}).Of(kept));
  scenes.LoadAsync("Second");
  EXPECT_EQ(scene().Name(), "First");
  Frames(2);
  EXPECT_EQ(scene().Name(), "Second");
  EXPECT_FALSE(tweens.IsRunning(ofScene));
  EXPECT_TRUE(tweens.IsRunning(ofKept));
  scenes.Load("First");
  notes.clear();
  Frames(1);
  EXPECT_EQ(order, "install Second loaded Second disposed loaded First ");
  EXPECT_EQ(notes, "Kept:update ");
  EXPECT_EQ(scenes.Persistent().FindRoot("Kept"), &kept);
}
