#include "game/level/selling/RewardCoin.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/content/Content.h"
#include "engine/scene/Flights.h"
#include "engine/scene/ObjectTweens.h"
#include "engine/scene/Scene.h"
#include "engine/view/Assets.h"
#include "engine/view/MeshRenderer.h"
#include "game/level/ground/Car.h"
#include "game/level/looks/FlyingCubes.h"

namespace {

constexpr float TrunkPeriod = 0.6f;  // seconds
constexpr float TrunkJump = 8;
constexpr float LeapHeight = 8;
constexpr glm::vec3 InTrunk{-0.55f, 1.25f, 0.5f};

class RewardCoinFactoryImpl final : public RewardCoinFactory, public Tickable {
 public:
  RewardCoinFactoryImpl(Clock& clock, Random& random, Scene& scene, Content& content, Assets& assets, CarProxy& car,
                        FlyingCubes& flying, Tweens& tweens, RewardCoinDynamicSetting& settings)
      : clock_(clock),
        random_(random),
        scene_(scene),
        mesh_(assets.Mesh(ModelName{"coin"})),
        gold_(content.FindColour("coinLight")),
        car_(car),
        flying_(flying),
        tweens_(tweens),
        settings_(settings),
        parent_(scene.Create("Coins")) {}

  SceneObject& Create() override {
    SceneObject* coin = nullptr;
    if (idle_.empty()) {
      coin = &scene_.Create("Coin", &parent_);
      coin->Add<MeshRenderer>().SetMesh(&mesh_);
    } else {
      coin = idle_.back();
      idle_.pop_back();
    }
    coin->SetLocalScale(settings_.size);
    coin->SetActive(true);
    return *coin;
  }

  void MoveToPosition(SceneObject& coin, glm::vec3 from, glm::vec3 to, bool vanishes) override {
    coin.SetPosition(from);
    coin.SetRotation({1, 0, 0, 0});
    Flight flight{coin, settings_.duration, to};
    flight.arc = random_.Range(settings_.appearJumpMin, settings_.appearJumpMax);
    flight.spin.x = 360 * static_cast<float>(random_.Range(1, 4));
    if (vanishes) flight.onLanding = [this](SceneObject& landed) { TakeBack(landed); };
    flights_.Start(std::move(flight));
  }

  void MoveToTrunk(SceneObject& coin) override {
    Flight flight{coin, TrunkPeriod, InTrunk, car_.Trunk()};
    flight.arc = TrunkJump;
    flight.turns = true;
    flight.onNearing = [this](SceneObject& near) { flying_.Chips(gold_, near.Position(), {0, 5, 0}, 1); };
    flight.onLanding = [this](SceneObject& landed) { TakeBack(landed); };
    flights_.Start(std::move(flight));
  }

  void PlayDefaultCollectAnimation(SceneObject& coin) override {
    flights_.Stop(coin);
    tweens_.Start(CoinLeap(coin).OnComplete([this, &coin] { TakeBack(coin); }));
  }

  void Tick() override { flights_.Advance(clock_.DeltaTime()); }

 private:
  void TakeBack(SceneObject& coin) {
    coin.SetActive(false);
    idle_.push_back(&coin);
  }

  Clock& clock_;
  Random& random_;
  Scene& scene_;
  const SharedMesh& mesh_;
  Colour gold_;
  CarProxy& car_;
  FlyingCubes& flying_;
  Tweens& tweens_;
  RewardCoinDynamicSetting& settings_;
  SceneObject& parent_;
  std::vector<SceneObject*> idle_;
  Flights flights_;
};

}  // namespace

Tween CoinLeap(SceneObject& coin) {
  const auto rise = [&coin, from = coin.Position()](float share) {
    coin.SetPosition({from.x, glm::mix(from.y, LeapHeight, share), from.z});
  };
  const auto turn = [&coin, from = coin.LocalRotation()](float share) {
    coin.SetLocalRotation(from * FromEuler({0, 270 * share, 0}));
  };
  return Tween::Sequence()
      .Append(Tween(0.3f, rise).Ease(Easing::OutCubic))
      .Join(Tween(0.3f, turn).Ease(Easing::InSine))
      .Join(ScaleTo(coin, coin.LocalScale() * 1.4f, 0.18f).Ease(Easing::OutCubic))
      .Append(ScaleTo(coin, glm::vec3(0), 0.12f).Ease(Easing::OutCubic))
      .Of(coin);
}

void BindRewardCoinFactory(Container& container) {
  container.Single<RewardCoinFactoryImpl>().As<RewardCoinFactory>();
}
