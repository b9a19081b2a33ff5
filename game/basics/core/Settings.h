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
  // Addresses. Whoever is not there is not asked.
  std::string privacyPolicy;
  std::string storePage;
  std::string consentStatus;  // answers {"status": true} where consent applies
  std::string testDevices;    // a list of texts: devices that get harmless ads
  FIELDS(version, privacyPolicy, storePage, consentStatus, testDevices)
};
