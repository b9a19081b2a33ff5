#include "game/basics/ui/SubContainer.h"

#include "engine/base/Log.h"
#include "game/basics/core/RoutineHosts.h"
#include "tests/engine/EngineFixture.h"

namespace {

struct Diary {
  Diary() = default;
  Diary(const Diary&) = delete;
  std::string text;
};

/// Counts its ticks, and waits for something that never comes.
class Mill final : public Initializable, public Tickable, public FixedTickable, public LateTickable, public Disposable {
 public:
  Mill(Diary& diary, WaitingView& waiting, struct Lever& lever) : diary_(diary), waiting_(waiting), lever_(lever) {}
  ~Mill() override { diary_.text += "deleted "; }
  void Initialize() override;
  void Tick() override { ++ticks; }
  void FixedTick() override { ++fixedTicks; }
  void LateTick() override;
  void Dispose() override { diary_.text += "disposed "; }

  int ticks = 0, fixedTicks = 0;
  Ref<SceneObject> endWith;  // destroyed in the next late tick

 private:
  Routine Wait() {
    struct Note {
      ~Note() { diary.text += "stopped "; }
      Diary& diary;
    } note{diary_};
    co_await Until([this] { return ticks < 0; });
  }
  Diary& diary_;
  WaitingView& waiting_;
  Lever& lever_;
};

/// Stands in the template and takes what the template's own installer binds.
struct Lever final : Component {
  Lever(Diary& diary, Lazy<Mill> mill) : diary(diary), mill(mill) {}
  ~Lever() override { diary.text += "freed "; }
  void OnWake() override { diary.text += "woken "; }
  void OnDestroy() override { diary.text += "destroyed after " + std::to_string(mill->ticks > 0) + " "; }
  Diary& diary;
  Lazy<Mill> mill;
};

void Mill::Initialize() {
  diary_.text += "started at " + lever_.Object().Name() + " ";
  waiting_.StartRoutine(Wait());
}
void Mill::LateTick() {
  if (endWith) endWith->Destroy();
}

struct Guest final : Component {
  explicit Guest(Maybe<Mill> mill) : mill(mill) {}
  Maybe<Mill> mill;
};

class SubContainerTest : public EngineTest {
 protected:
  SubContainerTest() {
    types.Add<Lever>();
    folder.Write("templates/mill.xml", R"(<object name="Mill"><object name="Arm"><Lever/></object></object>)");
    scenes.SetInstaller("Play", [this](Container& container, Scene&) { container.Instance(diary); });
  }
  ~SubContainerTest() override { runner.End(); }
  void Begin() {
    EngineTest::Begin();
    scenes.Load(1);
    Frames(1);
  }
  SubContainer Make() {
    return SubContainer::Create(*content, {"mill"}, scene().Create("Place"),
                                [](Container& services, SceneObject& root) {
                                  services.Single<Mill>();
                                  BindFromObject<Lever>(services, root);
                                });
  }
  Diary diary;
};

}  // namespace

TEST_F(SubContainerTest, LivesWithItsObject) {
  Begin();
  SubContainer made = Make();
  Mill& mill = made.Get<Mill>();
  EXPECT_EQ(diary.text, "started at Arm woken ");

  Frames(6);
  EXPECT_EQ(mill.ticks, 6);
  EXPECT_EQ(mill.fixedTicks, 5);
  made.Root().SetActive(false);
  Frames(6);
  EXPECT_EQ(mill.ticks, 6);
  made.Root().SetActive(true);

  diary.text.clear();
  mill.endWith = made.Root().Parent();  // it may end itself, by whatever stands above it
  Frames(1);
  EXPECT_EQ(diary.text, "disposed stopped destroyed after 1 freed deleted ");
  EXPECT_FALSE(made);
  Frames(2);
}

TEST_F(SubContainerTest, EndsBeforeTheServicesOfItsScene) {
  class Owner final : public Disposable {
   public:
    explicit Owner(Diary& diary) : diary_(diary) {}
    void Dispose() override { diary_.text += "scene "; }

   private:
    Diary& diary_;
  };
  scenes.SetInstaller("Play", [this](Container& container, Scene&) {
    container.Instance(diary);
    container.Single<Owner>();
  });
  Begin();
  Make();
  diary.text.clear();
  scenes.Load(0);
  Frames(1);
  EXPECT_EQ(diary.text, "disposed stopped scene destroyed after 1 freed deleted ");
}

TEST_F(SubContainerTest, ObjectsThatMoveTakeTheServicesOfTheirPlace) {
  Begin();
  SubContainer made = Make();
  SceneObject& guest = scene().Create("Guest");
  SceneObject& below = scene().Create("Below", &guest);
  EXPECT_FALSE(below.Add<Guest>().mill);
  guest.SetParent(&made.Root());
  EXPECT_EQ(below.Add<Guest>().mill.Get(), &made.Get<Mill>());
  guest.SetParent(nullptr);
  EXPECT_FALSE(below.Add<Guest>().mill);
}

TEST_F(SubContainerTest, WhatCannotStartLeavesNothingBehind) {
  Begin();
  SceneObject& place = scene().Create("Place");
  const int objects = scene().ObjectCount();
  const auto lacksItsLever = [](Container& services, SceneObject&) { services.Single<Mill>(); };
  EXPECT_THROW(SubContainer::Create(*content, {"mill"}, place, lacksItsLever), std::logic_error);
  Frames(1);
  EXPECT_EQ(scene().ObjectCount(), objects);
}
