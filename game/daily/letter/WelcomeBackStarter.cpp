#include "game/daily/letter/WelcomeBackStarter.h"

#include "engine/ui/Canvas.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/basics/ui/SubContainer.h"
#include "game/daily/letter/WelcomeBackProperties.h"
#include "game/daily/letter/WelcomeBackScreen.h"

namespace {

constexpr int FewestDays = 2;

class WelcomeBackStarterImpl final : public Initializable {
 public:
  WelcomeBackStarterImpl(WelcomeBackProperties& properties, ScreensOrchestrator& screens, Content& content,
                         Scene& scene)
      : properties_(properties), screens_(screens), content_(content), scene_(scene) {}

  void Initialize() override {
    days_ = properties_.LastEntryTimeForWelcomeBackBonus.DaysAgo();
    if (days_ < FewestDays) return properties_.LastEntryTimeForWelcomeBackBonus.SetNow();
    screens_.Ask(Action::Of<&WelcomeBackStarterImpl::Show>(*this), Turn::Unasked);
  }

 private:
  void Show() {
    SceneObject& canvas = scene_.FindFirst<Canvas>(true)->Object();
    letter_ = SubContainer::Create(content_, {"screens/welcomeBack"}, canvas,
                                   [this](Container& container, SceneObject& root) {
                                     BindFromObject<WelcomeBackBonusScreenReferenceHolder>(container, root);
                                     BindWelcomeBackBonusScreen(container, days_);
                                   });
    subscriptions_.On(letter_.Get<WelcomeBackBonusScreenController>().OnScreenHidden, [this] { letter_.Destroy(); });
    letter_.Get<WelcomeBackBonusScreenController>().Show();
  }

  WelcomeBackProperties& properties_;
  ScreensOrchestrator& screens_;
  Content& content_;
  Scene& scene_;
  int days_ = 0;  // away
  SubContainer letter_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindWelcomeBackStarter(Container& container) {
  container.Single<WelcomeBackStarterImpl>();
}
