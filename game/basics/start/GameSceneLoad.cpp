#include "game/basics/start/GameSceneLoad.h"

#include "engine/base/RuntimeUtils.h"
#include "engine/scene/Scenes.h"
#include "game/basics/core/StartOptions.h"
#include "game/basics/start/SingletonsLoad.h"

namespace {

constexpr std::string_view MainScene = "Pelloram";

class GameSceneLoadImpl final : public GameSceneLoad, public Initializable {
 public:
  GameSceneLoadImpl(Scenes& scenes, SingletonsLoad& singletonsLoad, StartOptions& start)
      : scenes_(scenes), singletonsLoad_(singletonsLoad), start_(start) {}

  void Initialize() override {
    if (scenes_.Active().Name() != "Loader") return;
    if (singletonsLoad_.Loaded()) return LoadFirstScene();
    subscriptions_.On(singletonsLoad_.OnLoaded, [this] { LoadFirstScene(); });
  }

  bool NeedRestore() const override { return needRestore_; }
  void SetNeedRestore(bool value) override { needRestore_ = value; }
  BonusSceneLoadSource LastBonusSceneLoadSource() const override { return lastSource_; }

  void LoadMainScene() override {
    scenes_.LoadAsync(MainScene);
    if (scenes_.Active().Name() == MainScene) needRestore_ = false;
  }

  bool HasBonusScene(BonusLevelType type) const override { return scenes_.Has(NameOf(type)); }
  void LoadBonusScene(BonusLevelType type, BonusSceneLoadSource source) override {
    if (!HasBonusScene(type)) return LoadMainScene();  // on to the level behind it
    OnLoadingBonusSceneEvent.Raise();
    if (source != BonusSceneLoadSource::Reload) lastSource_ = source;
    scenes_.Load(NameOf(type));
    needRestore_ = true;
  }

 private:
  void LoadFirstScene() {
    start_.world ? LoadBonusScene(*start_.world, BonusSceneLoadSource::Button) : LoadMainScene();
  }
  static std::string_view NameOf(BonusLevelType type) {
    switch (type) {
      case BonusLevelType::BlackHole:
        return "CrystalBonusLevelScene";
      case BonusLevelType::Snow:
        return "SnowBonusLevelScene";
      case BonusLevelType::Sand:
        return "SandBonusLevelScene";
    }
    RuntimeUtils::LogAndCrash("There is no such bonus world");
  }

  Scenes& scenes_;
  SingletonsLoad& singletonsLoad_;
  StartOptions& start_;
  bool needRestore_ = false;
  BonusSceneLoadSource lastSource_ = BonusSceneLoadSource::Button;
  Subscriptions subscriptions_;
};

}  // namespace

void BindGameSceneLoad(Container& container) {
  container.Single<GameSceneLoadImpl>().As<GameSceneLoad>();
}
