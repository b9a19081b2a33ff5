#include "game/boosters/BoostersList.h"

#include <fmt/format.h>

#include <map>

#include "engine/content/Content.h"
#include "engine/ui/Graphics.h"
#include "game/boosters/BoostersInfo.h"
#include "game/core/Figures.h"
#include "game/core/SceneObjectExtensions.h"
#include "game/ui/ScreensOrchestrator.h"

namespace {

class BoostersListControllerImpl final : public BoostersListController, public FigureSource, public Initializable {
 public:
  BoostersListControllerImpl(BoostersListReferenceHolder& references, Content& content, BoostersInfo& info,
                             ScreensProxy& screens)
      : references_(references), content_(content), info_(info), screens_(screens) {}

  void Initialize() override {  // an open screen needs the room
    subscriptions_.On(screens_.OnScreenShowEvent, [this] { references_.contentTransform->SetActive(false); });
    subscriptions_.On(screens_.OnAllScreenHidden, [this] { references_.contentTransform->SetActive(true); });
  }

  void SetIsTick(bool value) override { isTick_ = value; }

  void AddTimeBooster(Booster& booster) override {
    SceneObject& row = content_.Create(references_.timeBoosterTemplate, *references_.contentTransform);
    row.SetSiblingIndex(0);
    SceneObjectExtensions::RequireChildAndComponent<Image>(&row, "Icon")
        .SetSprite(info_.GetIconByType(booster.CurrentType()));
    Label& time = SceneObjectExtensions::RequireChildAndComponent<Label>(&row, "TimerText");
    rows_[&booster] = &row;
    Show(time, booster.CurrentTimeLeft());
    subscriptions_.On(booster.OnSecondsChanged, [&time](float seconds) { Show(time, seconds); });
    subscriptions_.On(booster.TimeEndBoosterEvent, [this](Booster& ended) { OnBoosterEnded.Raise(ended); });
  }
  void RemoveTimeBooster(Booster& booster) override {
    const auto row = rows_.find(&booster);
    if (row == rows_.end()) return;
    row->second->Destroy();
    rows_.erase(row);
  }

  std::optional<double> Figure(std::string_view name) const override {
    if (name == "boosters.shown") return static_cast<double>(rows_.size());
    if (name == "boosters.tick") return isTick_;
    if (name == "boosters.seconds") {  // the longest time that is left
      double seconds = 0;
      for (const auto& [booster, row] : rows_)
        seconds = std::max(seconds, static_cast<double>(booster->CurrentTimeLeft()));
      return seconds;
    }
    return std::nullopt;
  }

 private:
  static void Show(Label& label, float secondsLeft) {
    const int seconds = std::max(0, static_cast<int>(secondsLeft));
    std::string text = fmt::format("{}:{:02}", seconds / 60, seconds % 60);
    if (label.Text() == text) return;
    label.SetText(std::move(text));
    label.SetStyle(seconds == 0 ? "timeOver" : "plainValue");
  }

  BoostersListReferenceHolder& references_;
  Content& content_;
  BoostersInfo& info_;
  ScreensProxy& screens_;
  std::map<Booster*, SceneObject*> rows_;
  bool isTick_ = true;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoostersListController(Container& container) {
  container.Single<BoostersListControllerImpl>().As<BoostersListController, FigureSource>();
}
