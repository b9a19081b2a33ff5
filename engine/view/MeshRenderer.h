#pragma once
#include <vector>

#include "engine/scene/Component.h"
#include "engine/view/Assets.h"
#include "engine/view/ViewSystem.h"

/// Shows a model at the place of its object, as long as it is active.
class MeshRenderer : public Component {
 public:
  explicit MeshRenderer(ViewSystem& view, Assets& assets) : view_(view), assets_(assets) {}

  ModelName mesh;
  Shader shader = Shader::Toy;
  TextureName texture;
  Colour colour;
  Colour farColour;
  bool castsShadow = true;
  /// Never moves after it has been switched on: its place is worked out once.
  bool stands = false;
  int order = 0;  // see Material
  FIELDS(mesh, shader, texture, colour, farColour, castsShadow, stands, order)

  /// For meshes made during play; replaces `mesh`.
  void SetMesh(const SharedMesh& shared);
  const SharedMesh& CurrentMesh() const { return shared_; }
  /// One for each part of the mesh; missing ones are like the last.
  std::vector<Material> materials;

  Bounds WorldBounds() const;

  void OnWake() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  ViewSystem& view_;
  Assets& assets_;
  SharedMesh shared_;
};
