#include "game/journey/bonusvisit/BonusSceneLoader.h"

#include <algorithm>

#include "game/basics/core/GameProperties.h"
#include "game/basics/start/GameSceneLoad.h"

namespace {

constexpr BonusLevelType Turns[] = {BonusLevelType::BlackHole, BonusLevelType::Sand};

class BonusSceneLoaderImpl final : public BonusSceneLoader {
 public:
  BonusSceneLoaderImpl(GameProperties& properties, GameSceneLoad& scenes) : properties_(properties), scenes_(scenes) {}

  bool CanLoad() const override {
    return std::any_of(std::begin(Turns), std::end(Turns),
                       [this](BonusLevelType type) { return scenes_.HasBonusScene(type); });
  }
  void LoadNextBonusScene() override {
    constexpr int count = static_cast<int>(std::size(Turns));
    int turn = properties_.LastBonusSceneLoaded() % count;
    for (int i = 1; i < count && !scenes_.HasBonusScene(Turns[turn]); ++i) turn = (turn + 1) % count;
    properties_.LastBonusSceneLoaded.Set((turn + 1) % count);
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
