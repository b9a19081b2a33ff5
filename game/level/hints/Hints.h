#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Graphics.h"

/// The two panels that say why the vehicle cuts slowly, or not at all.
class HintsReferenceHolder final : public Component {
 public:
  Ref<SceneObject> powerPanel, fuelPanel;
  Ref<Label> powerText, fuelText;
  FIELDS(powerPanel, fuelPanel, powerText, fuelText)
};

/// "The engine power is not enough", as long as stronger cubes are cut.
class NotEnoughPowerIndicationController {
 public:
  virtual ~NotEnoughPowerIndicationController() = default;
  Event<int> OnIndicationShown;  // at each such cut, with how much power is missing: 1, or 2 for more
  Event<bool> OnPanelShown;      // the panel comes, or has gone
  virtual bool IsShown() const = 0;
  virtual void ShowIndication(int powerDelta) = 0;
};
void BindNotEnoughPowerIndicationController(Container& container);

/// "Not enough fuel": off the island, while the tank is empty.
class NotEnoughFuelIndicationController {
 public:
  virtual ~NotEnoughFuelIndicationController() = default;
};
void BindNotEnoughFuelIndicationController(Container& container);
