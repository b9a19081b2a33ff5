#pragma once
#include <vector>

#include "engine/base/Routine.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "engine/ui/Layouts.h"
#include "game/basics/ui/Screen.h"
#include "game/level/upgrades/UpgradePanel.h"

/// One stat of the vehicle above the list.
class UpgradeScreenInfluencePanelReferenceHolder final : public Component {
 public:
  Ref<Label> titleText, counterText;
  FIELDS(titleText, counterText)
};

class UpgradeScreenReferenceHolder final : public Component {
 public:
  Ref<Rect> popup;  // slides in
  Ref<ScrollView> scrollView;
  Ref<ListLayout> panelParent;
  TemplateName panelTemplate;
  Ref<Button> closeButton;
  std::vector<Ref<UpgradeScreenInfluencePanelReferenceHolder>> stats;  // power, speed, consumption, fuel
  Ref<SceneObject> sliderBlocker;                                      // keeps fingers off the list
  FIELDS(popup, scrollView, panelParent, panelTemplate, closeButton, stats, sliderBlocker)
  RULES(stats.size() == 4)
};

/// The vehicle's stats, each ten times its value.
class UpgradeScreenInfluencePanelController {
 public:
  virtual ~UpgradeScreenInfluencePanelController() = default;
  virtual void Update() = 0;
};
void BindUpgradeScreenInfluencePanelController(Container& container);

/// All upgrade lines in a list that slides over the lower half of the screen.
class UpgradeScreenView {
 public:
  virtual ~UpgradeScreenView() = default;
  Event<> OnCloseButtonClicked;
  /// In the order of UpgradeType.
  virtual const std::vector<UpgradeScreenPanelController*>& UpgradeScreenPanelControllers() const = 0;
  virtual Routine Show() = 0;
  virtual Routine Hide() = 0;
  /// While it is on, the list cannot be used; it stays so over several shows.
  virtual void SetSliderBlocker(bool active) = 0;
};
void BindUpgradeScreenView(Container& container);

/// Opens when the vehicle drives onto the lift.
class UpgradeScreenController : public Screen, public ScreenToBonusLevel {};
void BindUpgradeScreenController(Container& container);
