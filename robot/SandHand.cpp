#include "robot/SandHand.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "game/worlds/digging/SandLoot.h"

namespace {

constexpr float NozzleReach = 2.6f;  // from the vehicle's middle, and to each side
constexpr float TurningRoom = 4;

}  // namespace

double SandHand::Dig(bool buysTime) {
  play_.Until([this] { return IsPlaying(); }, 10, "the start");
  return DriveOn(buysTime);
}

void SandHand::PlayVisit() {
  Dig();
  if (IsPlaying()) Press("TimeEnded/Popup/NoThanksButton");
  Press("LevelCompleted/Area/Content/NoThanks");
}

void SandHand::Look() {
  std::vector<glm::vec2> lying;
  for (const auto* loot : play_.GetProgram().GetScenes().Active().FindAll<SandLevelLootComponent>()) {
    if (loot->trigger->IsEnabled()) lying.emplace_back(loot->Object().Position().x, loot->Object().Position().z);
  }
  std::erase_if(round_, [&](glm::vec2 place) { return std::ranges::find(lying, place) == lying.end(); });
  for (const glm::vec2 place : lying) {
    if (std::ranges::find(round_, place) == round_.end()) round_.push_back(place);
  }
}

void SandHand::Shorten(glm::vec2 from) {
  const auto at = [&](std::size_t i) { return i == 0 ? from : round_[i - 1]; };
  for (bool better = true; better;) {
    better = false;
    for (std::size_t first = 1; first < round_.size(); ++first) {
      for (std::size_t last = first + 1; last <= round_.size(); ++last) {
        float gain = glm::distance(at(first - 1), at(first)) - glm::distance(at(first - 1), at(last));
        if (last < round_.size()) {
          gain += glm::distance(at(last), at(last + 1)) - glm::distance(at(first), at(last + 1));
        }
        if (gain < 0.01f) continue;
        std::reverse(round_.begin() + static_cast<std::ptrdiff_t>(first - 1),
                     round_.begin() + static_cast<std::ptrdiff_t>(last));
        better = true;
      }
    }
  }
}

float SandHand::Decide(float direction) {
  Look();
  if (round_.empty()) return direction;
  const glm::vec2 vehicle(play_.Value("vehicle.x"), play_.Value("vehicle.z"));
  const glm::vec2 nozzle = vehicle + NozzleReach * glm::vec2(std::sin(direction), std::cos(direction));
  Shorten(nozzle);
  const glm::vec2 way = round_.front() - vehicle;
  // It would circle round what lies close beside it: first it gains room.
  if (glm::length(way) < TurningRoom && glm::distance(nozzle, round_.front()) > NozzleReach) return direction;
  return std::atan2(way.x, way.y);
}
