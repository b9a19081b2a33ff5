#include "game/basics/ui/TimeButtons.h"

#include <algorithm>
#include <deque>

#include "game/basics/localization/Texts.h"

namespace {

class GameScreenTimeButtonControllerImpl final : public GameScreenTimeButtonController, public Initializable {
 public:
  explicit GameScreenTimeButtonControllerImpl(All<GameScreenTimeButton> buttons) : buttons_(buttons) {}

  void Initialize() override {
    for (GameScreenTimeButton* button : buttons_) {
      subscriptions_.On(button->OnTryShow, this, &GameScreenTimeButtonControllerImpl::TryShow);
      subscriptions_.On(button->OnHidden, [this] {
        if (waiting_.empty()) return;
        GameScreenTimeButton* next = waiting_.front();
        waiting_.pop_front();
        next->Show();
      });
    }
  }

 private:
  void TryShow(GameScreenTimeButton& button, Action show) {
    const bool isRoom = std::none_of(buttons_.begin(), buttons_.end(), [](const auto* one) { return one->IsShown(); });
    isRoom ? show() : waiting_.push_back(&button);
  }

  All<GameScreenTimeButton> buttons_;
  std::deque<GameScreenTimeButton*> waiting_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindGameScreenTimeButtonController(Container& container) {
  container.Single<GameScreenTimeButtonControllerImpl>().As<GameScreenTimeButtonController>();
}
