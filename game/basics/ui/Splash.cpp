#include "game/basics/ui/Splash.h"

#include <algorithm>

#include "engine/base/Clock.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Canvas.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/basics/core/Settings.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/ui/GameTitle.h"

namespace {

constexpr float SecondsAfterLoading = 0.5f;
constexpr float FadeSeconds = 0.25f;  // the player can already act

class SplashControllerImpl final : public Splash {
 public:
  SplashControllerImpl(SplashComponent& view, Scenes& scenes, SingletonRoutine& routines, ILocalizedGame& texts,
                       Device& device, ApplicationSettings& application, Clock& clock)
      : view_(view),
        cover_(*view.mainImage->Get<CanvasGroup>()),
        scenes_(scenes),
        routines_(routines),
        texts_(texts),
        clock_(clock),
        title_(GameTitle::SpriteFor(device)) {
    scenes_.KeepAcrossLoads(view_.Object());
    view_.Object().SetTag("SplashScreen");
    view_.versionNumberText->SetText(application.version);
    ShowTitle();
  }

  bool Loaded() const override { return loaded_; }
  bool IsSeen() const override { return view_.mainImage->IsActive(); }
  void Show() override {
    loaded_ = false;
    ShowTitle();
    view_.mainImage->SetActive(true);
    cover_.alpha = 1;
    cover_.blocksPointer = true;
    routines_.CancelRoutine(hiding_);
    subscriptions_.Off(scenes_.OnSceneLoaded);
    subscriptions_.On(scenes_.OnSceneLoaded, [this] {
      subscriptions_.Off(scenes_.OnSceneLoaded);
      hiding_ = routines_.SendRoutine(HideSoon());
    });
  }

 private:
  void ShowTitle() {
    view_.textLoading->SetText(texts_.Loading() + "...");
    view_.title->SetSprite(title_);
  }
  Routine HideSoon() {
    co_await Seconds(SecondsAfterLoading);
    loaded_ = true;
    cover_.blocksPointer = false;
    OnLoadingFinished.Raise();
    for (; cover_.alpha > 0; co_await NextFrame()) {
      cover_.alpha = std::max(0.f, cover_.alpha - clock_.UnscaledDeltaTime() / FadeSeconds);
    }
    view_.mainImage->SetActive(false);
  }

  SplashComponent& view_;
  CanvasGroup& cover_;
  Scenes& scenes_;
  SingletonRoutine& routines_;
  ILocalizedGame& texts_;
  Clock& clock_;
  std::string title_;
  bool loaded_ = false;
  RoutineId hiding_;
  Subscriptions subscriptions_;
};

/// Nothing to cover with: loaded one frame after the start.
class LoadedSplash final : public Splash, public Initializable {
 public:
  explicit LoadedSplash(SingletonRoutine& routines) : routines_(routines) {}
  bool Loaded() const override { return loaded_; }
  bool IsSeen() const override { return false; }
  void Show() override {}
  void Initialize() override { routines_.SendRoutine(Finish()); }

 private:
  Routine Finish() {
    co_await NextFrame();
    loaded_ = true;
    OnLoadingFinished.Raise();
  }
  SingletonRoutine& routines_;
  bool loaded_ = false;
};

}  // namespace

void BindSplash(Container& container) {
  SceneObject* canvas = container.Get<Scenes>().Active().FindRoot("CanvasSplash");
  if (!canvas) {
    container.Single<LoadedSplash>().As<Splash>();
    return;
  }
  container
      .Single<SplashControllerImpl>([canvas](Container& services) {
        return services.Construct<SplashControllerImpl>(*canvas->Get<SplashComponent>());
      })
      .As<Splash>();
}
