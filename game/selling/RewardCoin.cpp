#include "game/selling/RewardCoin.h"

#include <glm/gtc/constants.hpp>

#include "engine/base/Clock.h"
#include "engine/base/Easing.h"
#include "engine/base/Random.h"
#include "engine/content/Content.h"
#include "engine/scene/Scene.h"
#include "engine/view/Assets.h"
#include "engine/view/MeshRenderer.h"
#include "game/cubes/FlyingCubes.h"
#include "game/vehicle/Car.h"

namespace {

constexpr float TrunkPeriod = 0.6f;  // seconds
constexpr float TrunkJump = 8;
constexpr glm::vec3 InTrunk{-0.55f, 1.25f, 0.5f};

struct CoinFlight {
  SceneObject* coin;
  glm::vec3 from, to;  // the end in the world, or in the trunk
  glm::quat fromRotation{1, 0, 0, 0};
  float period, jump;
  int turns = 0;
  bool toTrunk = false;
  bool vanishes = false;
  float progress = 0;
};

class RewardCoinFactoryImpl final : public RewardCoinFactory, public Tickable {
 public:
  RewardCoinFactoryImpl(Clock& clock, Random& random, Scene& scene, Content& content, Assets& assets, CarProxy& car,
                        FlyingCubes& flying, RewardCoinDynamicSetting& settings)
      : clock_(clock),
        random_(random),
        scene_(scene),
        mesh_(assets.Mesh(ModelName{"coin"})),
        gold_(content.FindColour("coinLight")),
        car_(car),
        flying_(flying),
        settings_(settings),
        parent_(scene.Create("Coins")) {}

  SceneObject& Create() override {
    SceneObject* coin = nullptr;
    if (idle_.empty()) {
      coin = &scene_.Create("Coin", &parent_);
      coin->Add<MeshRenderer>().SetMesh(&mesh_);
      coin->SetLocalScale(settings_.size);
    } else {
      coin = idle_.back();
      idle_.pop_back();
    }
    coin->SetActive(true);
    return *coin;
  }

  void MoveToPosition(SceneObject& coin, glm::vec3 from, glm::vec3 to, bool vanishes) override {
    Stop(coin);
    CoinFlight flight{&coin, from, to};
    flight.period = settings_.duration;
    flight.jump = random_.Range(settings_.appearJumpMin, settings_.appearJumpMax);
    flight.turns = random_.Range(1, 4);
    flight.vanishes = vanishes;
    coin.SetPosition(from);
    flights_.push_back(flight);
  }

  void MoveToTrunk(SceneObject& coin) override {
    Stop(coin);
    CoinFlight flight{&coin, coin.Position(), InTrunk};
    flight.fromRotation = coin.Rotation();
    flight.period = TrunkPeriod;
    flight.jump = TrunkJump;
    flight.toTrunk = true;
    flight.vanishes = true;
    flights_.push_back(flight);
  }

  void Tick() override {
    if (flights_.empty()) return;
    const Pose trunk = car_.Trunk().WorldPose();
    for (CoinFlight& flight : flights_) {
      flight.progress = std::min(1.f, flight.progress + clock_.DeltaTime() / flight.period);
      Place(flight, trunk);
      if (flight.progress < 1 || !flight.vanishes) continue;
      if (flight.toTrunk) flying_.Chips(gold_, flight.coin->Position(), {0, 5, 0}, 1);
      flight.coin->SetActive(false);
      idle_.push_back(flight.coin);
    }
    std::erase_if(flights_, [](const CoinFlight& flight) { return flight.progress >= 1; });
  }

 private:
  void Stop(const SceneObject& coin) {
    std::erase_if(flights_, [&](const CoinFlight& flight) { return flight.coin == &coin; });
  }

  void Place(const CoinFlight& flight, const Pose& trunk) {
    const float way = flight.progress, eased = way * way * (3 - 2 * way);
    const glm::vec3 goal = flight.toTrunk ? trunk.position + trunk.rotation * flight.to : flight.to;
    glm::vec3 position = glm::mix(flight.from, goal, eased);
    position.y += flight.jump * std::sin(glm::pi<float>() * way);
    flight.coin->SetPosition(position);
    flight.coin->SetRotation(flight.toTrunk ? Blend(flight.fromRotation, trunk.rotation, eased)
                                            : FromEuler({360 * static_cast<float>(flight.turns) * way, 0, 0}));
  }

  Clock& clock_;
  Random& random_;
  Scene& scene_;
  const SharedMesh& mesh_;
  Colour gold_;
  CarProxy& car_;
  FlyingCubes& flying_;
  RewardCoinDynamicSetting& settings_;
  SceneObject& parent_;
  std::vector<SceneObject*> idle_;
  std::vector<CoinFlight> flights_;
};

}  // namespace

void BindRewardCoinFactory(Container& container) {
  container.Single<RewardCoinFactoryImpl>().As<RewardCoinFactory>();
}
