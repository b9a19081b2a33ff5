#pragma once
#include "engine/content/Fields.h"
#include "engine/scene/Device.h"
#include "engine/ui/Graphics.h"
#include "engine/ui/UiSystem.h"

/// A strip of one colour at the foot of the display, behind an advertising banner: ui/bannerBackground.
class BannerBackground final : public Component {
 public:
  BannerBackground(UiSystem& ui, Device& device) : ui_(ui), device_(device) {}
  /// `bannerHeight`: density-independent pixels.
  void Show(float bannerHeight, Colour colour);
  void Hide() { Object().SetActive(false); }

 private:
  UiSystem& ui_;
  Device& device_;
};
