#include "game/level/boosters/BoostersList.h"

#include <fmt/format.h>

#include <map>

#include "engine/base/RuntimeUtils.h"
#include "engine/content/Content.h"
#include "engine/ui/Graphics.h"
#include "game/basics/core/Figures.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/basics/ui/ScreensOrchestrator.h"
#include "game/level/boosters/BoostersInfo.h"

namespace {

class BoostersListControllerImpl final : public BoostersListController,
                                         public FigureSource,
                                         public Initializable,
                                         public Tickable {
 public:
  BoostersListControllerImpl(BoostersListReferenceHolder& references, Content& content, BoostersInfo& info,
                             ScreensProxy& screens, Clock& clock)
      : references_(references), content_(content), info_(info), screens_(screens), clock_(clock) {}

  void Initialize() override {  // an open screen needs the room
    subscriptions_.On(screens_.OnScreenShowEvent, [this] { references_.contentTransform->SetActive(false); });
    subscriptions_.On(screens_.OnAllScreenHidden, [this] { references_.contentTransform->SetActive(true); });
  }

  void SetIsTick(bool value) override { isTick_ = value; }
  void Tick() override {
    const std::vector<Booster*> parts = carParts_;
    for (Booster* part : parts) {
      if (isTick_) part->Tick(clock_.DeltaTime());
    }
  }

  void AddTimeBooster(Booster& booster) override {
    AddRow(booster);
    subscriptions_.On(booster.TimeEndBoosterEvent, [this](Booster& ended) { OnBoosterEnded.Raise(ended); });
  }
  void AddCarPart(Booster& booster) override {
    if (booster.CurrentType() != BoosterType::ArchPart && booster.CurrentType() != BoosterType::PipePart) {
      RuntimeUtils::LogAndCrash("CurrentType is not car part.");
    }
    AddRow(booster);
    carParts_.push_back(&booster);
  }
  void RemoveTimeBooster(Booster& booster) override {
    std::erase(carParts_, &booster);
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
  void AddRow(Booster& booster) {
    SceneObject& row = content_.Create(references_.timeBoosterTemplate, *references_.contentTransform);
    row.SetSiblingIndex(0);
    SceneObjectExtensions::RequireChildAndComponent<Image>(&row, "Icon")
        .SetSprite(info_.GetIconByType(booster.CurrentType()));
    Label& time = SceneObjectExtensions::RequireChildAndComponent<Label>(&row, "TimerText");
    rows_[&booster] = &row;
    auto show = [&time, shown = -1](float secondsLeft) mutable {
      const int seconds = std::max(0, static_cast<int>(secondsLeft));
      if (std::exchange(shown, seconds) == seconds) return;
      time.SetText(fmt::format("{}:{:02}", seconds / 60, seconds % 60));
      time.SetStyle(seconds == 0 ? "timeOver" : "plainValue");
    };
    show(booster.CurrentTimeLeft());
    subscriptions_.On(booster.OnSecondsChanged, std::move(show));
  }

  BoostersListReferenceHolder& references_;
  Content& content_;
  BoostersInfo& info_;
  ScreensProxy& screens_;
  Clock& clock_;
  std::map<Booster*, SceneObject*> rows_;
  std::vector<Booster*> carParts_;
  bool isTick_ = true;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoostersListController(Container& container) {
  container.Single<BoostersListControllerImpl>().As<BoostersListController, FigureSource>();
}
