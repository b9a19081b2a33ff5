#include "game/basics/payment/LoadingScreen.h"

#include "engine/view/Assets.h"
#include "game/basics/services/IAP.h"
#include "game/basics/ui/ScreenPresets.h"

namespace {

class LoadingScreenControllerImpl final : public LoadingScreenController, public Initializable, public Tickable {
 public:
  LoadingScreenControllerImpl(LoadingScreenReferenceHolder& references, Assets& assets, IAP& store)
      : references_(references), assets_(assets), store_(store), screen_(*references.presets.front()) {}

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
    LoadFrames();
    OnScreenShown.Raise(*this);
  }
  void Hide() override {
    if (!std::exchange(isShown_, false)) return;
    screen_.Hide();
    frames_.clear();
    OnScreenHidden.Raise(*this);
  }
  void Tick() override {
    if (frames_.empty()) return;
    if (next_ >= frames_.size()) next_ = 0;
    references_.image->SetSprite(frames_[next_++]);
  }

  void SetInterstitialCountText(std::string text) override { references_.interstitialCount->SetText(std::move(text)); }
  void SetLoadingText(std::string text) override { references_.loadingText->SetText(std::move(text)); }
  void SetPresetIndex(int index) override {
    screen_.PresetsChanger().SetActivePreset(*references_.presets.at(static_cast<std::size_t>(index)), false, true);
  }

 private:
  void LoadFrames() {
    const auto next = [this] { return fmt::format("{}/{}", references_.spritesPaths, frames_.size() + 1); };
    while (assets_.Sprite(next()).size.x > 0) frames_.push_back(next());
  }

  LoadingScreenReferenceHolder& references_;
  Assets& assets_;
  IAP& store_;
  BaseScreenImpl screen_;
  std::vector<std::string> frames_;  // while it is shown
  std::size_t next_ = 0;
  bool isShown_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindLoadingScreenController(Container& container) {
  container.Single<LoadingScreenControllerImpl>().As<LoadingScreenController, Screen>();
}
