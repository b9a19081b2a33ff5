#include "game/showroom/kit/Stage.h"

#include <algorithm>
#include <stdexcept>

#include "engine/scene/Scene.h"
#include "engine/ui/Canvas.h"
#include "game/basics/ui/GameScreen.h"

namespace Kit {

namespace {

/// Null when there is none of this name.
const Exhibit* Find(std::string_view name) {
  const auto all = Exhibits();
  const auto found = std::ranges::find(all, name, &Exhibit::name);
  return found == all.end() ? nullptr : &*found;
}

}  // namespace

void Stage::OnWake() {
  const Exhibit* first = Find(start_.screen);
  if (!first) {
    std::string names;
    for (const Exhibit& exhibit : Exhibits()) names += fmt::format(" {}", exhibit.name);
    throw std::runtime_error(fmt::format("There is no screen {}; there are{}", start_.screen, names));
  }
  way_ = {first};
  properties_.Level.Set(start_.level.value_or(0));  // the screens have a count of their own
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
  if (isOver_ && payment_->WhyNot(Price::Ad("")) != Payment::Obstacle::Busy) Leave();
}

void Stage::Open() {
  const Exhibit& exhibit = *way_.back();
  SceneObject& canvas = Object().GetScene().FindFirst<Canvas>(true)->Object();
  part_ = SubContainer::Create(content_, {exhibit.look}, canvas, [&](Container& container, SceneObject& root) {
    container.Instance<Stage>(*this).As<Owner>();
    exhibit.install(container, root);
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
