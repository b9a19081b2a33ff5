#pragma once
#include "engine/scene/Device.h"
#include "engine/ui/Graphics.h"

/// Shows the game's name in the player's writing, on the image beside it.
class GameTitle final : public Component {
 public:
  explicit GameTitle(Device& device) : device_(device) {}
  static std::string SpriteFor(const Device& device);
  void OnWake() override { Object().Get<Image>()->SetSprite(SpriteFor(device_)); }

 private:
  Device& device_;
};
