#pragma once
#include <filesystem>
#include <memory>

#include "engine/audio/Speaker.h"
#include "engine/scene/Device.h"
#include "engine/view/PictureQuality.h"
#include "engine/view/Renderer.h"

/// What the game runs on: a window, or nothing at all.
class Machine {
 public:
  virtual ~Machine() = default;
  virtual Renderer& GetRenderer() = 0;
  virtual Device& GetDevice() = 0;
  virtual PictureQuality& GetQuality() = 0;
  virtual Speaker& GetSpeaker() = 0;
  /// Saves what was drawn last. Throws std::runtime_error when this machine draws nothing.
  virtual void SavePicture(const std::filesystem::path& file) = 0;
  /// The share of what was drawn last that looks other than a kept picture; keeps it when there is none. Throws as
  /// above.
  virtual float DifferenceTo(const std::filesystem::path& kept) = 0;
  /// Returns when everything that was asked for has been drawn.
  virtual void Finish() {}
};

/// Draws nothing and knows only what it is told.
std::unique_ptr<Machine> MakeNullMachine(DeviceFacts facts);
