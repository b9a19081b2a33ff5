#pragma once
#include "engine/view/LiveMesh.h"
#include "game/level/looks/RollResources.h"

/// Shows a skin, which must outlive it. What the blades have changed since the last picture is drawn anew.
class TerrainView final : private Drawable {
 public:
  TerrainView(Renderer& renderer, ViewSystem& view, const DestructibleTerrain& terrain,
              const RollSlicingResources& look);
  ~TerrainView();
  TerrainView(const TerrainView&) = delete;

 private:
  void Draw(ViewSystem& view) override;

  ViewSystem& view_;
  const DestructibleTerrain& terrain_;
  TerrainMesh mesh_;
  LiveMesh shown_;
  std::vector<std::uint64_t> standing_;
};
