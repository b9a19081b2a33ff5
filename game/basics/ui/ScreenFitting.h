#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Content.h"
#include "engine/ui/UiSystem.h"

/// Keeps the foot of its rectangle on the splash above the place of advertising banners, which come later.
class BannerFitterLoader final : public Component {
 public:
  BannerFitterLoader(UiSystem& ui, Device& device) : ui_(ui), device_(device) {}
  float offsetFromBanner = 0;  // density-independent pixels
  FIELDS(offsetFromBanner)
  void OnWake() override;

 private:
  UiSystem& ui_;
  Device& device_;
};

/// What a developer can hide to see the level alone. It stands beside a CanvasGroup.
class HideableScreen final : public Component {};
