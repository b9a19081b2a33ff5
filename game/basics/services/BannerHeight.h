#pragma once
#include "engine/scene/Device.h"

/// What a banner of so many density-independent pixels covers at the foot of the screen, pixels: with a line above it,
/// and with the system's bar below on screens that have a notch at the top.
inline float BannerHeightOf(const Device& device, float banner) {
  const glm::ivec4 safe = device.SafeArea();  // left, bottom, width, height
  const int inset = device.ScreenSize().y == safe.y + safe.w ? 0 : safe.y;
  return device.DotsPerInch() / 160 * banner + 1 + static_cast<float>(inset);
}
