#pragma once
#include "game/basics/core/Properties.h"

/// What the player has been shown.
class GuideProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Bool, IsStartGuideShown, "StartGuideShownField");
  PROPERTY(Bool, IsSellFocusTutorialDone, "IsSellFocusTutorialDoneField");
  PROPERTY(Bool, IsUpgradeFocusTutorialDone, "IsUpgradeFocusTutorialDoneField");
  PROPERTY(Bool, IsFuelFocusTutorialDone, "IsFuelFocusTutorialDoneField");
  PROPERTY(Int, GarageTutorialStatus, "IsGarageTutorialStatusField");
};
