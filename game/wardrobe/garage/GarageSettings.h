#pragma once
#include "engine/ui/ModelView.h"
#include "game/level/ground/CarParts.h"

/// settings/garage.xml
struct GarageSettings {
  int firstPrice = 50;         // gems, for the first standard arch or pipe
  int additionalPrice = 5;     // gems more for each that is owned
  float secondsOfUse = 30;     // of play, for what was found on a level
  float secondsToKeep = 7;     // until the offer to keep it closes by itself
  int cutsBetweenParts = 500;  // units of progress

  /// How parts of a type are looked at in cells and popups.
  struct View {
    CarPartType type = CarPartType::Arch;
    glm::vec3 from{0, 6, -13}, to{0};  // as in ModelView
    float fieldOfView = 15;
    Signed angle{220};
    FIELDS(type, from, to, fieldOfView, angle)
  };
  std::vector<View> views;
  FIELDS(firstPrice, additionalPrice, secondsOfUse, secondsToKeep, cutsBetweenParts, views)
  RULES(secondsOfUse > 0, secondsToKeep > 0, cutsBetweenParts > 0, AreInOrderOf<CarPartType>(views, &View::type))

  void Aim(ModelView& view, CarPartType type) const {
    for (const View& one : views) {
      if (one.type != type) continue;
      view.from = one.from;
      view.to = one.to;
      view.fieldOfView = one.fieldOfView;
      view.angle = one.angle;
    }
  }
};
