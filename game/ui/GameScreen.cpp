#include "game/ui/GameScreen.h"

#include "engine/content/Content.h"
#include "game/core/GameProperties.h"
#include "game/economy/EconomyCalculator.h"
#include "game/level/AudioHandler.h"
#include "game/level/CameraFollow.h"
#include "game/level/CollectableHandler.h"
#include "game/localization/Texts.h"
#include "game/services/PelloramAnalytics.h"

namespace {

class GameScreenEventsControllerImpl final : public GameScreenEventsController, public Initializable {
 public:
  GameScreenEventsControllerImpl(CustomGameScreenReferenceHolder& screen, GameProperties& properties,
                                 ILocalizedGame& texts, AudioHandler& audio, PelloramAnalytics& analytics,
                                 CameraFollow& camera)
      : screen_(screen),
        properties_(properties),
        texts_(texts),
        audio_(audio),
        analytics_(analytics),
        camera_(camera) {}

  void Initialize() override {
    OnPlus(*screen_.getMoreCrystalButton, "Gems Plus Sign Clicked", OnGetMoreCrystalButtonClicked);
    OnPlus(*screen_.getMoreTicketButton, "Tickets Plus Sign Clicked", OnGetMoreTicketButtonClicked);
    OnPlus(*screen_.getMoreCoinsButton, "Coins Plus Sign Clicked", OnGetMoreCoinsButtonClicked);
    SceneObject& zoom = screen_.zoomButton->Object();
    zoom.SetActive(!camera_.PlayerIsBase());
    subscriptions_.On(camera_.OnPlayerIsBase, [&zoom] { zoom.SetActive(false); });
    subscriptions_.On(camera_.OnPlayerIsPlaying, [&zoom] {
      zoom.SetLocalScale(glm::vec3(1));
      zoom.SetActive(true);
    });
    for (const auto* button : {&screen_.settingsButton, &screen_.zoomButton, &screen_.shopButton,
                               &screen_.characterShopButton, &screen_.missionsButton}) {
      subscriptions_.On((*button)->OnClick, [this] { audio_.Clicked(); });
    }
    subscriptions_.On(screen_.zoomButton->OnClick, [this] { camera_.CycleCameraForward(); });
    screen_.levelNumberText->SetText(fmt::format("{} {}", texts_.Level(), properties_.LevelIndex() + 1));
  }
  Button& ShopButton() const override { return *screen_.shopButton; }
  Button& CharacterShopButton() const override { return *screen_.characterShopButton; }

 private:
  void OnPlus(Button& button, std::string_view event, Event<>& clicked) {
    subscriptions_.On(button.OnClick, [this, event, &clicked] {
      analytics_.LogEvent(event);
      audio_.Clicked();
      clicked.Raise();
    });
  }

  CustomGameScreenReferenceHolder& screen_;
  GameProperties& properties_;
  ILocalizedGame& texts_;
  AudioHandler& audio_;
  PelloramAnalytics& analytics_;
  CameraFollow& camera_;
  Subscriptions subscriptions_;
};

class TrunkCapacityControllerImpl final : public TrunkCapacityController, public Initializable {
 public:
  TrunkCapacityControllerImpl(CustomGameScreenReferenceHolder& screen, CollectableHandler& trunk,
                              EconomyCalculator& economy, Content& content)
      : gauge_(*screen.trunk),
        trunk_(trunk),
        economy_(economy),
        low_(content.FindColour("primary")),
        middle_(content.FindColour("coin")),
        high_(content.FindColour("danger")) {}

  void Initialize() override {
    subscriptions_.On(trunk_.OnChangeAmountCollectedCube, [this](int amount) {
      amount_ = amount;
      ResetSlider();
    });
    ResetSlider();
  }
  bool TrunkBoosterPurchased() const override { return isInfinite_; }
  void SetTrunkBoosterPurchased(bool value) override { isInfinite_ = value; }

  void ResetSlider() override {
    const int capacity = economy_.TrunkCapacity();
    const float share = static_cast<float>(amount_) / static_cast<float>(std::max(1, capacity));
    gauge_.fill->SetAmount(isInfinite_ ? 1 : std::clamp(share, 0.f, 1.f));
    gauge_.fill->SetColour(isInfinite_ || share <= 0.33f ? low_ : share <= 0.66f ? middle_ : high_);
    gauge_.value->SetText(isInfinite_ ? fmt::format("{}/MAX", amount_) : fmt::format("{}/{}", amount_, capacity));
  }

 private:
  GaugeReferenceHolder& gauge_;
  CollectableHandler& trunk_;
  EconomyCalculator& economy_;
  Colour low_, middle_, high_;
  int amount_ = 0;
  bool isInfinite_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindGameScreenEventsController(Container& container) {
  container.Single<GameScreenEventsControllerImpl>().As<GameScreenEventsController>();
}
void BindTrunkCapacityController(Container& container) {
  container.Single<TrunkCapacityControllerImpl>().As<TrunkCapacityController>();
}
