#pragma once
#include "engine/ui/Graphic.h"
#include "engine/view/ViewSystem.h"

/// Shows the models below its object inside its rectangle, between the panels and texts around it: a vehicle in a
/// cell, a character on its stage. They stand in a small world of their own whose centre is the object; the sun comes
/// over the camera's left shoulder. Drawn anew only when something in it has moved.
///
///   <object name="Vehicle">
///     <Rect size="268 302"/><ModelView to="0 1.2 0" angle="220"/>
///     <object name="Body"><MeshRenderer mesh="vehicle/bodies/3"/></object>
///   </object>
class ModelView final : public Graphic {
 public:
  ModelView(ViewSystem& view, Renderer& renderer, Clock& clock) : view_(view), renderer_(renderer), clock_(clock) {}

  glm::vec3 from{0, 7, -13};  // where the camera stands, units of the models
  glm::vec3 to{0, 1.2f, 0};   // what it looks at
  float fieldOfView = 17;     // degrees, from the lower to the upper edge
  float shadowSize = 8;       // side of the square round `to` within which they shade each other
  float angle = 0;            // degrees that all of it is turned by, about its middle
  float spin = 0;             // degrees a second
  float fits = 0;             // share of its rectangle that the models fill, whatever their size; 0: as `to` and the
                              // field of view have it
  FIELDS(colour, catchesPointer, from, to, fieldOfView, shadowSize, angle, spin, fits)
  RULES(fieldOfView > 1 && fieldOfView<170, shadowSize> 0)

  void OnUpdate() override { angle += spin * clock_.DeltaTime(); }
  void OnDisable() override;

  void Prepare(glm::vec4 area, float pixels) override;
  TextureId Texture() const override { return texture_.Id(); }
  void Build(SurfaceBuilder& builder, glm::vec4 area) override { builder.Picture(area, {0, 0, 1, 1}, colour); }

 private:
  void Fit(Shot& shot, float aspect) const;
  ViewSystem& view_;
  Renderer& renderer_;
  Clock& clock_;
  DrawnTexture texture_;
  Picture drawn_;  // what the texture shows
};
