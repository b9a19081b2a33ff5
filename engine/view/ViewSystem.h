#pragma once
#include <memory>

#include "engine/scene/Runner.h"
#include "engine/view/Camera.h"
#include "engine/view/Renderer.h"

class Camera;

/// Something that adds to each picture: models, particles, lines, the interface.
class Drawable {
 public:
  /// Once for each view of the world. `camera` is the one that looks.
  virtual void Draw(Picture& picture, View& view, const Camera& camera) = 0;
  virtual int Layer() const = 0;

 protected:
  ~Drawable() = default;
};

/// Collects what the cameras see and hands it to the renderer.
class ViewSystem : public FrameSystem {
 public:
  virtual void Add(Drawable& drawable) = 0;
  virtual void Remove(Drawable& drawable) = 0;
  virtual void Add(Camera& camera) = 0;
  virtual void Remove(Camera& camera) = 0;

  /// The screen's size in pixels.
  virtual glm::ivec2 ScreenSize() const = 0;
  virtual float Aspect() const = 0;
  /// Shadows fall within a square round this point.
  virtual void SetShadowCentre(glm::vec3 centre) = 0;
  /// Draws a camera that has a target, now.
  virtual void DrawNow(Camera& camera) = 0;

  /// A mesh batch of one material; equal ones are drawn together.
  virtual void AddInstance(View& view, MeshId mesh, int part, const Material& material, bool castsShadow,
                           const Instance& instance) = 0;
};
