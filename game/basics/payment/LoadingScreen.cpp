#include "game/basics/payment/LoadingScreen.h"

#include "engine/base/Clock.h"
#include "game/basics/payment/IAP.h"
#include "game/basics/ui/ScreenPresets.h"

namespace {

constexpr float DegreesASecond = 270;

class LoadingScreenControllerImpl final : public LoadingScreenController, public Initializable, public Tickable {
 public:
  LoadingScreenControllerImpl(LoadingScreenReferenceHolder& references, Clock& clock, IAP& store)
      : references_(references), clock_(clock), store_(store), screen_(*references.presets.front()) {}

  void Initialize() override {
    subscriptions_.On(store_.OnInteractionStarted, [this] {
      SetPresetIndex(0);
      Show();
    });
    subscriptions_.On(store_.OnInteractionEnded, [this] { Hide(); });
  }

  bool IsShown() const override { return isShown_; }
  void Show() override {
    if (std::exchange(isShown_, true)) return;
    screen_.Show();
    OnScreenShown.Raise(*this);
  }
  void Hide() override {
    if (!std::exchange(isShown_, false)) return;
    screen_.Hide();
    OnScreenHidden.Raise(*this);
  }
  void Tick() override {
    if (!isShown_) return;
    SceneObject& image = references_.image->Object();
    image.SetLocalRotation(image.LocalRotation() * FromEuler({0, 0, -DegreesASecond * clock_.DeltaTime()}));
  }

  void SetInterstitialCountText(std::string text) override { references_.interstitialCount->SetText(std::move(text)); }
  void SetLoadingText(std::string text) override { references_.loadingText->SetText(std::move(text)); }
  void SetPresetIndex(int index) override {
    screen_.PresetsChanger().SetActivePreset(*references_.presets.at(static_cast<std::size_t>(index)), false, true);
  }

 private:
  LoadingScreenReferenceHolder& references_;
  Clock& clock_;
  IAP& store_;
  BaseScreenImpl screen_;
  bool isShown_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindLoadingScreenController(Container& container) {
  container.Single<LoadingScreenControllerImpl>().As<LoadingScreenController, Screen>();
}
