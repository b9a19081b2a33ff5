#include "game/showroom/stage/Stage.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "game/basics/ui/GameScreen.h"
#include "game/showroom/missions/ReadyMissions.h"

namespace Kit {

namespace {

/// Null when there is none of this name.
const Exhibit* Find(std::string_view name) {
  const auto all = Exhibits();
  const auto found = std::ranges::find(all, name, &Exhibit::name);
  return found == all.end() ? nullptr : &*found;
}

/// Does what the missions ask for, while somebody looks at them: a tenth of the next one each second.
class PretendedPlay final : public Tickable {
 public:
  PretendedPlay(ReadyMissions& missions, Clock& clock) : missions_(missions), clock_(clock), last_(clock.Time()) {}
  void Tick() override {
    if (clock_.Time() < last_ + 1) return;
    last_ = clock_.Time();
    const std::vector<Mission>& all = missions_.Day().missionsList;
    const auto next = std::ranges::find_if(all, [](const Mission& each) { return !each.isComplete && !each.isTaken; });
    if (next != all.end()) missions_.SetValue(next->currencyId, std::max(next->finishValue / 10, 1));
  }

 private:
  ReadyMissions& missions_;
  Clock& clock_;
  double last_;
};

}  // namespace

void Stage::OnWake() {
  const Exhibit* first = Find(start_.screen);
  if (!first) {
    std::string names;
    for (const Exhibit& exhibit : Exhibits()) names += fmt::format(" {}", exhibit.name);
    throw std::runtime_error(fmt::format("There is no screen {}; there are{}", start_.screen, names));
  }
  way_ = {first};
  properties_.Level.Set(start_.LevelIndex());  // the screens have a count of their own
  const auto* display = Object().GetScene().FindFirst<CustomGameScreenReferenceHolder>(true);
  CanvasGroup& group = *display->Object().Get<CanvasGroup>();
  group.alpha = 0;
  group.interactable = group.blocksPointer = false;
}

void Stage::GoTo(std::string_view exhibit) {
  next_.push_back(Find(exhibit));
}

void Stage::OnUpdate() {
  if (!part_ && splash_->Loaded()) Open();
}
/// A screen goes when nothing more can happen in this frame: until it ends, its services still hear of ads, and an ad
/// still gives what it was watched for.
void Stage::OnAfterFrame() {
  if (isOver_ && !payment_->IsBusy()) Leave();
}

/// Nobody waits for tomorrow to look at a calendar once more: whatever was collected, it was yesterday.
void Stage::BeginANewDay() {
  const std::int64_t yesterday = clock_.Now().PlusSeconds(-86'400).ToBinary(clock_.UtcOffsetTicks());
  properties_.DateStart.Set(std::to_string(yesterday));
  properties_.DailyBonusMonthFirstLaunchDay.Set(0);
  properties_.DailyBonusMonthLastDayOfYear.Set(0);
}

void Stage::Open() {
  BeginANewDay();
  const Exhibit& exhibit = *way_.back();
  SceneObject& canvas = Object().GetScene().FindFirst<Canvas>(true)->Object();
  part_ = SubContainer::Create(content_, {exhibit.look}, canvas, [&](Container& container, SceneObject& root) {
    container.Instance<Stage>(*this).As<Owner>();
    exhibit.install(container, root);
    if (exhibit.waitsForLevels) container.Single<PretendedPlay>();
  });
  KitScreen& screen = part_.Get<KitScreen>();
  const std::string_view first = std::exchange(isArrival_, false) ? screen.ComesFirst() : "";
  if (!first.empty()) GoTo(first);
  isOver_ = !next_.empty();
  if (isOver_) return;
  subscriptions_.On(screen.OnOver, [this] { isOver_ = true; });
  screen.Show();
}

void Stage::Leave() {
  isOver_ = false;
  part_.Destroy();
  part_ = {};
  isArrival_ = !next_.empty();
  if (!isArrival_ && way_.size() > 1) way_.pop_back();
  for (const Exhibit* next : std::exchange(next_, {})) {
    way_.erase(std::ranges::find(way_, next), way_.end());  // there already: that is the way back
    way_.push_back(next);
  }
}

}  // namespace Kit
