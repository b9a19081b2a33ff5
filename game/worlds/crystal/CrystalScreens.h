#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "game/basics/payment/TicketsButton.h"

class CrystalLevelUpgradeReferenceHolder final : public Component {
 public:
  Ref<TicketsButton> suckZone, holeSize, speedCar;
  Ref<Button> skipButton;
  FIELDS(suckZone, holeSize, speedCar, skipButton)
};
/// Dims all but one of the upgrades and points at it.
class CrystalLevelTutorialReferenceHolder final : public Component {
 public:
  Ref<SceneObject> screen;  // the overlay
  Ref<SceneObject> parent;  // above it
  Ref<SceneObject> cursor;
  FIELDS(screen, parent, cursor)
};

/// Analytics know them by these names.
enum class StartUpgradeType { HoleSize, Magnet, SpeedCar };

/// One of three helps for this visit, before play. The first one is free, and a hand points at the magnet.
class CrystalLevelUpgradeController {
 public:
  virtual ~CrystalLevelUpgradeController() = default;
  virtual void Offer() = 0;
  Event<> OnUpgradeScreenHidden;
};
void BindCrystalLevelUpgradeController(Container& container);

class CrystalLevelFailReferenceHolder final : public Component {
 public:
  Ref<TicketsButton> restartButton;
  Ref<Button> noThanksButton;
  FIELDS(restartButton, noThanksButton)
};
/// The time is up, and the player wanted no more of it: the same visit anew, or away.
void BindCrystalLevelFailScreen(Container& container);
