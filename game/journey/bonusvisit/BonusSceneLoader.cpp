#include "game/journey/bonusvisit/BonusSceneLoader.h"

#include "game/basics/core/GameProperties.h"
#include "game/basics/core/GameSceneLoad.h"

namespace {

constexpr BonusLevelType Turns[] = {BonusLevelType::BlackHole, BonusLevelType::Sand};

class BonusSceneLoaderImpl final : public BonusSceneLoader {
 public:
  BonusSceneLoaderImpl(GameProperties& properties, GameSceneLoad& scenes) : properties_(properties), scenes_(scenes) {}

  void LoadNextBonusScene() override {
    const int turn = properties_.LastBonusSceneLoaded() % static_cast<int>(std::size(Turns));
    properties_.LastBonusSceneLoaded.Set((turn + 1) % static_cast<int>(std::size(Turns)));
    scenes_.LoadBonusScene(Turns[turn], BonusSceneLoadSource::Button);
  }

 private:
  GameProperties& properties_;
  GameSceneLoad& scenes_;
};

}  // namespace

void BindBonusSceneLoader(Container& container) {
  container.Single<BonusSceneLoaderImpl>().As<BonusSceneLoader>();
}
