#pragma once
#include <memory>

#include "engine/view/Renderer.h"

/// How much a picture may cost.
struct RenderQuality {
  int samples = 4;           // a pixel; 1: edges are not smoothed
  int shadowMapSize = 2048;  // pixels; 0: no shadows
  bool softShadows = true;
  bool gloss = true;
};

/// The renderer on OpenGL ES 3.0. A context must be current, now and in each call.
class GlRenderer : public Renderer {
 public:
  virtual void SetScreenSize(glm::ivec2 size) = 0;
  virtual void SetQuality(const RenderQuality& quality) = 0;
  /// Returns when all that was asked for has been drawn.
  virtual void Finish() = 0;
  /// What was drawn last.
  virtual ImageData ReadPicture() = 0;
};

std::unique_ptr<GlRenderer> MakeGlRenderer(glm::ivec2 screenSize, const RenderQuality& quality);
