#include "game/level/boosters/BoostersList.h"

#include <fmt/format.h>

#include <array>
#include <map>

#include "engine/base/RuntimeUtils.h"
#include "engine/content/Content.h"
#include "engine/ui/Graphics.h"
#include "game/basics/core/Figures.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/level/boosters/BoostersInfo.h"

namespace {

class BoostersListControllerImpl final : public BoostersListController, public FigureSource, public Tickable {
 public:
  BoostersListControllerImpl(BoostersListReferenceHolder& references, Content& content, BoostersInfo& info,
                             Clock& clock)
      : references_(references), content_(content), info_(info), clock_(clock) {}

  void SetIsTick(bool value) override { isTick_ = value; }
  void SetIsSeen(bool value) override { references_.Object().SetActive(value); }
  void Tick() override {
    const std::vector<Booster*> parts = carParts_;
    for (Booster* part : parts) {
      if (isTick_) part->Tick(clock_.DeltaTime());
    }
  }

  void AddTimeBooster(Booster& booster) override {
    const auto add = [&](const TemplateName& look, SceneObject& list) {
      SceneObject& view = content_.Create(look, list);
      view.SetSiblingIndex(0);
      SceneObjectExtensions::RequireChildAndComponent<Image>(&view, "Icon")
          .SetSprite(info_.GetIconByType(booster.CurrentType(), true));
      return &view;
    };
    Show(booster, {add(references_.rowTemplate, *references_.rows), add(references_.tileTemplate, *references_.tiles)});
    subscriptions_.On(booster.TimeEndBoosterEvent, [this](Booster& ended) { OnBoosterEnded.Raise(ended); });
  }
  void AddCarPart(Booster& booster) override {
    const BoosterType type = booster.CurrentType();
    if (type != BoosterType::ArchPart && type != BoosterType::PipePart) {
      RuntimeUtils::LogAndCrash("CurrentType is not car part.");
    }
    const std::string_view slot = type == BoosterType::ArchPart ? "ArchTimer" : "PipeTimer";
    const Views views{references_.rows->Find(slot), references_.tiles->Find(slot)};
    for (SceneObject* view : views) view->SetActive(true);
    Show(booster, views);
    carParts_.push_back(&booster);
  }
  void RemoveTimeBooster(Booster& booster) override {
    const auto shown = views_.find(&booster);
    if (shown == views_.end()) return;
    const bool isCarPart = std::erase(carParts_, &booster) > 0;
    for (SceneObject* view : shown->second) isCarPart ? view->SetActive(false) : view->Destroy();
    views_.erase(shown);
    ChooseLook();
  }

  std::optional<double> Figure(std::string_view name) const override {
    if (name == "boosters.shown") return static_cast<double>(views_.size());
    if (name == "boosters.tick") return isTick_;
    if (name == "boosters.seconds") {  // the longest time that is left
      double seconds = 0;
      for (const auto& [booster, views] : views_)
        seconds = std::max(seconds, static_cast<double>(booster->CurrentTimeLeft()));
      return seconds;
    }
    return std::nullopt;
  }

 private:
  using Views = std::array<SceneObject*, 2>;  // its row and its tile

  void Show(Booster& booster, Views views) {
    views_[&booster] = views;
    ChooseLook();
    std::array<Label*, 2> times;
    std::ranges::transform(views, times.begin(), [](SceneObject* view) {
      return &SceneObjectExtensions::RequireChildAndComponent<Label>(view, "TimerText");
    });
    auto show = [times, shown = -1](float secondsLeft) mutable {
      const int seconds = std::max(0, static_cast<int>(secondsLeft));
      if (std::exchange(shown, seconds) == seconds) return;
      for (Label* time : times) {
        time->SetText(fmt::format("{}:{:02}", seconds / 60, seconds % 60));
        time->SetStyle(seconds == 0 ? "timeOver" : "plainValue");
      }
    };
    show(booster.CurrentTimeLeft());
    subscriptions_.On(booster.OnSecondsChanged, std::move(show));
  }
  void ChooseLook() {
    const bool areFew = static_cast<int>(views_.size()) <= references_.mostRows;
    references_.rows->SetActive(areFew);
    references_.tiles->SetActive(!areFew);
  }

  BoostersListReferenceHolder& references_;
  Content& content_;
  BoostersInfo& info_;
  Clock& clock_;
  std::map<Booster*, Views> views_;
  std::vector<Booster*> carParts_;
  bool isTick_ = true;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoostersListController(Container& container) {
  container.Single<BoostersListControllerImpl>().As<BoostersListController, FigureSource>();
}
