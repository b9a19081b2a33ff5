#include "game/fields/treasure/TreasureCoins.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/base/Tween.h"
#include "engine/content/Content.h"
#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "game/basics/core/InLevelObjectsHolder.h"
#include "game/basics/core/Layers.h"
#include "game/basics/core/SavedData.h"
#include "game/basics/payment/CounterWait.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/basics/sounds/HapticService.h"
#include "game/fields/treasure/InteractableObjectState.h"
#include "game/level/selling/RewardCoin.h"

namespace {

constexpr double Sleeps = 1;  // seconds before a new one can be taken

class TreasureCoinsImpl final : public TreasureCoins {
 public:
  TreasureCoinsImpl(Clock& clock, Content& content, Tweens& tweens, Random& random, InLevelObjectsHolder& holder,
                    Lazy<InteractableObjectState> state, CounterWait& wallet, AudioHandler& audio,
                    HapticService& haptics, SavedData& saved, PelloramAnalytics& analytics)
      : clock_(clock),
        content_(content),
        tweens_(tweens),
        random_(random),
        holder_(holder),
        state_(state),
        wallet_(wallet),
        audio_(audio),
        haptics_(haptics),
        saved_(saved),
        analytics_(analytics) {}

  SceneObject& Create(int value) override {
    auto& coin = Make(value);
    WaitForTouch(coin);
    return coin.Object();
  }
  SceneObject& Hide(glm::vec3 place, int value) override {
    SceneObject& coin = Make(value).Object();
    coin.SetActive(false);
    coin.SetPosition(place);
    state_->Add(InteractableObjectType::Coin, coin, value);
    return coin;
  }
  void Throw(SceneObject& coin, glm::vec3 speed) override {
    coin.SetActive(true);
    WaitForTouch(*coin.Get<CoinInteractableReferenceHolderComponent>());
    const float turn = random_.Range(0.f, 360.f), reach = std::sqrt(random_.Value());
    const glm::vec3 way = FromEuler({0, turn, 0}) * glm::vec3(0, 0, reach);
    coin.Get<Body>()->SetVelocity(speed * glm::vec3(way.x, 1, way.z));
  }

 private:
  CoinInteractableReferenceHolderComponent& Make(int value) {
    SceneObject& object = content_.Create({"finds/coin"}, holder_.Parent());
    auto& coin = *object.Get<CoinInteractableReferenceHolderComponent>();
    coin.value = value;
    return coin;
  }

  void WaitForTouch(CoinInteractableReferenceHolderComponent& coin) {
    SceneObject& visible = *coin.visible;
    const auto turn = [&visible](float share) { visible.SetLocalRotation(FromEuler({0, 180 * share, 0})); };
    tweens_.Start(Tween(1, turn).Ease(Easing::Linear).Loops(-1).Of(visible));
    const double from = clock_.Time() + Sleeps;
    subscriptions_.On(coin.touch->OnStayTriggerEvent, [this, &coin, from](Collider& other) {
      if (clock_.Time() < from || other.Object().Layer() != Layers::Body) return;
      coin.touch->Object().SetActive(false);
      Take(coin);
    });
  }
  void Take(CoinInteractableReferenceHolderComponent& coin) {
    wallet_.IncreaseMoney(coin.value);
    state_->Removed(coin.Object());
    saved_.SaveSoon();
    haptics_.Click();
    audio_.GemFlying();
    analytics_.Log(GameEvents::CollectedInteractableObject, InteractableObjectType::Coin);
    coin.Object().Get<Body>()->SetEnabled(false);
    coin.Object().Get<SphereCollider>()->SetEnabled(false);
    tweens_.StopAllOf(*coin.visible);
    tweens_.Start(CoinLeap(*coin.visible).OnComplete([&coin] { coin.Object().Destroy(); }));
  }

  Clock& clock_;
  Content& content_;
  Tweens& tweens_;
  Random& random_;
  InLevelObjectsHolder& holder_;
  Lazy<InteractableObjectState> state_;
  CounterWait& wallet_;
  AudioHandler& audio_;
  HapticService& haptics_;
  SavedData& saved_;
  PelloramAnalytics& analytics_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindTreasureCoins(Container& container) {
  container.Single<TreasureCoinsImpl>().As<TreasureCoins>();
}
