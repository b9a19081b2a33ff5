#include "game/daily/letter/WelcomeBackStarter.h"

#include "engine/ui/Canvas.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/basics/ui/SubContainer.h"
#include "game/daily/letter/WelcomeBackProperties.h"
#include "game/daily/letter/WelcomeBackScreen.h"

namespace {

class WelcomeBackStarterImpl final : public Initializable {
 public:
  WelcomeBackStarterImpl(LetterSettings& settings, WelcomeBackProperties& properties, ScreensOrchestrator& screens,
                         Content& content, Scene& scene, Clock& clock)
      : settings_(settings),
        properties_(properties),
        screens_(screens),
        content_(content),
        scene_(scene),
        clock_(clock),
        visit_(clock.Now()) {}

  void Initialize() override {
    days_ = properties_.LastEntryTimeForWelcomeBackBonus.DaysAgo();
    if (days_ < settings_.FewestDays()) return RememberVisit();
    screens_.AskAsGift(nullptr, Action::Of<&WelcomeBackStarterImpl::Show>(*this));
  }

 private:
  void Show() {
    SceneObject& canvas = scene_.FindFirst<Canvas>(true)->Object();
    letter_ = SubContainer::Create(content_, {"screens/welcomeBack"}, canvas,
                                   [this](Container& container, SceneObject& root) {
                                     BindFromObject<WelcomeBackBonusScreenReferenceHolder>(container, root);
                                     BindWelcomeBackBonusScreen(container, days_);
                                   });
    auto& screen = letter_.Get<WelcomeBackBonusScreenController>();
    subscriptions_.On(screen.OnPresentsGiven, [this] { RememberVisit(); });
    subscriptions_.On(screen.OnScreenHidden, [this] { letter_.Destroy(); });
    screen.Show();
  }
  /// It began with the scene, however long the letter has waited.
  void RememberVisit() { properties_.LastEntryTimeForWelcomeBackBonus.SetNow(visit_.SecondsSince(clock_.Now())); }

  LetterSettings& settings_;
  WelcomeBackProperties& properties_;
  ScreensOrchestrator& screens_;
  Content& content_;
  Scene& scene_;
  Clock& clock_;
  DateTime visit_;
  int days_ = 0;  // away
  SubContainer letter_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindWelcomeBackStarter(Container& container) {
  container.Single<WelcomeBackStarterImpl>();
}
