#pragma once
#include "engine/content/Fields.h"

/// How a shard leaves the blades, seen from the vehicle: settings/shardPush.xml.
struct ScrapingShardBehaviorConfig {
  float forcePowerMultiplier = 1;
  glm::vec3 direction{1.6f, 9, 2};  // units a second; x leads away from the other blade
  float torquePowerMultiplier = 1;
  glm::vec3 torque{2, 1, 4};  // radians a second
  float spread = 0.3f;        // share by which one shard's push differs from the next one's
  FIELDS(forcePowerMultiplier, direction, torquePowerMultiplier, torque, spread)
  RULES(spread < 1, FliesUpwardsButComesDownSoon())

 private:
  bool FliesUpwardsButComesDownSoon() const {  // only what lies on the ground is gathered
    const float speed = direction.y * forcePowerMultiplier;
    return speed >= 1 && speed <= 100;
  }
};

/// The plates of a scraping level: settings/plates.xml.
struct ScrapingDataHolder {
  int shardsCount = 820;       // of a plate; each is one collectable, so the level's pay is divided by them
  float height = 0.34f;        // thickness, units
  Colour firstPlate;           // of the first plate that a player ever meets ...
  Colour firstPlateParticles;  // ... and its splinters
  Colour firstGround;          // tints what lies under it
  Colour colourBeforeSlicing;  // multiplied into a plate ...
  Colour colourAfterSlicing;   // ... and into its shards once they are knocked off
  FIELDS(shardsCount, height, firstPlate, firstPlateParticles, firstGround, colourBeforeSlicing, colourAfterSlicing)
  RULES(shardsCount > 0, shardsCount <= 5000, height > 0, height <= 3)
};
