#pragma once
#include "engine/content/Fields.h"

/// The vehicle's set-up: settings/shovel.xml.
struct ShovelSettings {
  float rotationSpeed = 60;  // how fast it turns, for each unit of its speed
  FIELDS(rotationSpeed)
  RULES(rotationSpeed > 0)
};

/// The game as a product: settings/application.xml.
struct ApplicationSettings {
  std::string version;
  std::string privacyPolicy;  // address of the page
  FIELDS(version, privacyPolicy)
};
