#include "game/level/selling/CollectableCubeProgress.h"

#include "game/basics/core/GameProperties.h"
#include "game/basics/materials/ObjectPooling.h"
#include "game/level/field/LevelStateHandler.h"
#include "game/level/income/LevelEconomy.h"
#include "game/level/selling/SellHandler.h"

namespace {

class CollectableCubeProgressImpl final : public CollectableCubeProgress, public Initializable, public Tickable {
 public:
  CollectableCubeProgressImpl(ObjectPooling& pools, GameProperties& properties, CollectableCubeEconomy& economy,
                              SellHandler& selling, LevelStateHandler& state)
      : pools_(pools), properties_(properties), economy_(economy), selling_(selling), state_(state) {}

  void Initialize() override {
    subscriptions_.On(pools_.OnCollectableCubeCreated, [this](SceneObject& cube) { cubes_.insert(&cube); });
    collected_ = properties_.CollectedCubeCount();
    sold_ = told_ = properties_.SoldCubesCount();
    all_ = economy_.CurrentCollectableCubesOnLevel();
    subscriptions_.On(selling_.OnCubeShreddedCount, [this](int count) {
      if (state_.IsLeft()) return;  // the next level begins at 0
      sold_ += count;
      properties_.SoldCubesCount.Set(sold_);
    });
    OnAllCubesCountSet.Raise();
  }
  void Tick() override {
    if (told_ == sold_) return;
    told_ = sold_;
    OnSoldCubeCount.Raise(sold_);
  }

  int CollectedCubeCount() const override { return collected_; }
  std::unordered_set<SceneObject*>& CollectableCubes() override { return cubes_; }
  int SoldCubeCount() const override { return sold_; }
  int AllCollectableCubeCount() const override { return all_; }
  void CubesCollected(int count) override {
    if (state_.IsLeft()) return;
    collected_ += count;
    OnCollectedCubeCount.Raise(collected_);
    properties_.CollectedCubeCount.Set(collected_);
  }
  void SetAllCollectableCubesCount(int allCount) override { all_ = allCount; }

 private:
  ObjectPooling& pools_;
  GameProperties& properties_;
  CollectableCubeEconomy& economy_;
  SellHandler& selling_;
  LevelStateHandler& state_;
  std::unordered_set<SceneObject*> cubes_;
  int collected_ = 0;
  int sold_ = 0;
  int told_ = 0;  // of the sold ones: one event a frame
  int all_ = 0;
  Subscriptions subscriptions_;
};

}  // namespace

void BindCollectableCubeProgress(Container& container) {
  container.Single<CollectableCubeProgressImpl>().As<CollectableCubeProgress>();
}
