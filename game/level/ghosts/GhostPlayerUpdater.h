#pragma once
#include <string>
#include <vector>

#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/view/MeshRenderer.h"
#include "game/level/ground/CarLook.h"

class LevelMapGenerator;

/// What all ghosts share.
struct GhostPlayerSettings {
  Colour colour;                       // its alpha is how solid they are
  Colour veil;                         // lies over them, as much as its alpha says
  std::vector<ModelName> firstBodies;  // the first body, in the colours that it has here
  float slowest = 8;                   // units a second, on the first wheels
  float fastest = 16;                  // ... and on the last ones
  int flags = 66;                      // sprites flags/0 and on
  FIELDS(colour, veil, firstBodies, slowest, fastest, flags)
  RULES(!firstBodies.empty(), slowest > 0, fastest >= slowest, flags > 0)
};

/// The vehicle of a ghost, as it is seen. Its blades turn all the time, and sand bears it.
class GhostPlayerCar final : public Component {
 public:
  GhostPlayerCar(Clock& clock, Lazy<GhostPlayerSettings> settings, Lazy<LevelMapGenerator> level)
      : clock_(clock), settings_(settings), level_(level) {}
  Ref<CarLook> look;
  std::vector<Ref<MeshRenderer>> discs;  // left and right
  FIELDS(look, discs)
  RULES(discs.size() == 2)

  void OnWake() override;
  void OnUpdate() override;

 private:
  Clock& clock_;
  Lazy<GhostPlayerSettings> settings_;
  Lazy<LevelMapGenerator> level_;
};

/// What a ghost has come to, as places in the lists of blades and wheels. It never falls back.
struct GhostPlayerUpgradeInfo {
  int BladeType = 0;
  int BladeSize = 0;
  int BladeMaterial = 0;
  int WheelsIndex = 0;
};

/// Dresses ghosts by chance, as players of this level would look.
class GhostPlayerUpdater {
 public:
  virtual ~GhostPlayerUpdater() = default;
  /// All of it anew, blades and wheels at least as good as they were.
  virtual void SetStartUpgrade(GhostPlayerCar& car, GhostPlayerUpgradeInfo& info) = 0;
  /// Better blades and wheels.
  virtual void UpgradeCar(GhostPlayerCar& car, GhostPlayerUpgradeInfo& info) = 0;
  virtual void MaxUpgrade(GhostPlayerCar& car, GhostPlayerUpgradeInfo& info) = 0;
  virtual void ChangeBody(GhostPlayerCar& car) = 0;
  /// Arches and pipes, from the third level on.
  virtual void ChangeDetails(GhostPlayerCar& car) = 0;
  /// Units a second, on these wheels.
  virtual float Speed(int wheels) const = 0;
  /// Units that the blade cuts.
  virtual float BladeWidth(int size) const = 0;
};
void BindGhostPlayerUpdater(Container& container);

/// Names and flags for players who are none.
class FakeUserNicks {
 public:
  virtual ~FakeUserNicks() = default;
  virtual std::string GetRandom() = 0;
  /// The name of a sprite.
  virtual std::string GetFlagSprite() = 0;
};
void BindFakeUserNicks(Container& container);
