#include <cmath>

#include "engine/scene/ObjectTweens.h"
#include "game/journey/map/MapLevelView.h"

void MapLevelViewPeople::Show(int number) {
  number_ = static_cast<std::size_t>(number);
  Dress();
}

void MapLevelViewPeople::Dress() {
  const bool cheers = state_ == PeopleState::Happy || state_ == PeopleState::Love;
  const std::vector<ModelName>& models = cheers ? cheering : waiting;
  for (std::size_t i = 0; i < characters.size(); ++i) {
    characters[i]->SetModel(models[(number_ + i) % models.size()]);
  }
}

void MapLevelViewPeople::SetState(PeopleState state) {
  state_ = state;
  Dress();
  const bool hasSign = state == PeopleState::Help || state == PeopleState::Love;
  signModel->SetActive(hasSign);
  signHelp->SetActive(state == PeopleState::Help);
  signHeart->SetActive(state == PeopleState::Love);
  if (!hasSign) return;
  signModel->SetLocalScale(glm::vec3(0));
  tweens_.Start(ScaleTo(*signModel, glm::vec3(2), 1).Ease(Easing::OutBack));
}

void MapLevelViewPeople::OnUpdate() {
  const auto time = static_cast<float>(clock_.Time());
  for (std::size_t i = 0; i < characters.size(); ++i) {
    SceneObject& person = characters[i]->Object();
    const float phase = static_cast<float>(i) * 1.3f;
    const bool cheers = state_ == PeopleState::Happy || state_ == PeopleState::Love;
    const float hop = cheers ? std::abs(std::sin(time * 4 + phase)) * 0.5f : 0;
    const float sway = cheers ? 0 : std::sin(time * (state_ == PeopleState::Idle ? 2.f : 1.2f) + phase) * 5;
    person.SetLocalPosition({person.LocalPosition().x, hop, person.LocalPosition().z});
    person.SetLocalRotation(FromEuler({0, phase * 12, sway}));
  }
}
