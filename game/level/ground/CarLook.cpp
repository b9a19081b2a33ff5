#include "game/level/ground/CarLook.h"

#include "engine/base/RuntimeUtils.h"

void CaterpillarRotator::Rotate(float degrees) {
  way_ += degrees / plate;
  way_ -= std::floor(way_);
  const auto shown = static_cast<std::size_t>(way_ * static_cast<float>(models.size())) % models.size();
  Object().Get<MeshRenderer>()->SetMesh(&assets_.Mesh(models[shown]));
}

void CarLook::SetBody(int index) {
  body->SetModel(parts_->bodies.at(static_cast<std::size_t>(index)).model);
}

void CarLook::SetPart(CarPartType type, std::optional<int> index) {
  MeshRenderer& shown = type == CarPartType::Arch ? *arch : *pipe;
  shown.SetModel(index ? parts_->Parts(type).at(static_cast<std::size_t>(*index)).model : ModelName{});
}

void CarLook::SetWheels(int index) {
  const auto set = static_cast<std::size_t>(index);
  if (set >= parts_->wheels.size()) {
    RuntimeUtils::LogAndCrash(fmt::format("NewWheelsIndex {} is out of range", index));
  }
  for (const auto& wheel : wheels) wheel->SetModel(parts_->wheels[set]);
  for (const auto& track : tracks) track->Object().SetActive(index == parts_->trackedWheels);
}

void CarLook::TurnWheels(float degrees) {
  for (const auto& wheel : wheels) {
    SceneObject& object = wheel->Object();
    object.SetLocalRotation(object.LocalRotation() * FromEuler({degrees, 0, 0}));
  }
  for (const auto& track : tracks) {
    if (track->IsActive()) track->Rotate(degrees);
  }
}
