#pragma once
#include <map>
#include <memory>
#include <string>
#include <utility>

#include "engine/device/GlProgram.h"
#include "engine/device/GlRenderer.h"

/// The programs for materials. They are made when something is first drawn with them, and kept for the run.
class GlPrograms {
 public:
  /// Another quality needs other programs. No picture waits for all of them: each makes one, and is drawn with those of
  /// the quality before where one is missing.
  void SetQuality(const RenderQuality& quality);
  void BeginPicture() { hasTurn_ = true; }
  /// From now on those that are missing are made at once.
  void Hurry();

  GlProgram& Of(const Material& material);

 private:
  struct Choice {
    GlProgram* now = nullptr;
    GlProgram* before = nullptr;
  };
  RenderQuality quality_;
  std::map<std::pair<Shader, bool>, Choice> choices_;           // by shader and whether there is a texture
  std::map<std::string, std::unique_ptr<GlProgram>> programs_;  // by their defines
  bool hasTurn_ = true;
};
