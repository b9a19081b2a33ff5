#pragma once
#include <limits>
#include <optional>
#include <span>

#include "engine/base/Easing.h"
#include "engine/physics/Collider.h"
#include "engine/view/LiveMesh.h"
#include "engine/view/MeshRenderer.h"

/// How a field of sand is piled up.
struct SandLevelProceduralMeshSettings {
  float meshStep = 0.6f;                  // units between two points of its grid, at most
  float weightShift = 6;                  // how soon it rises from its edge: at 6, within a twelfth of its width
  float noiseScale = 0.1f;                // dunes a unit
  float noiseHeight = 1;                  // of the dunes, units
  Easing slopeCurve = Easing::InOutSine;  // its way up from the edge
  float steepest = 0;                     // rise a unit: what is dug steeper slides down; 0: it stands
  FIELDS(meshStep, weightShift, noiseScale, noiseHeight, slopeCurve, steepest)
  RULES(meshStep >= 0.1f, weightShift > 0, noiseScale > 0, noiseHeight > 0, noiseHeight <= 5)
};

struct SandLevelProceduralMeshConfig {
  Colour mainColor;
  Colour secondColor;  // in hollows and ripples
  Colour tankColor;    // of what has been sucked in
  FIELDS(mainColor, secondColor, tankColor)
};

/// A field of sand: a grid of heights, x running fastest. The ground is at height 0; what lies deeper is no sand.
struct ProceduralMeshInfo : Trackable {
  MeshData mesh;
  int xSize = 0, zSize = 0;  // points each way
  glm::vec3 meshWorldPoint{0};
  glm::vec3 meshWorldSize{0};
  float meshStep = 0;
  float steepest = 0;
  double volume = 0;     // the sum of all heights above the ground ...
  double maxVolume = 0;  // ... and what it was when nothing had been taken
  Ref<SceneObject> sceneObject;
  Colour firstColor, secondColor, tankColor;
  std::vector<float> ripples;  // at each point, how much of the second colour the wind has left there: 0 to 1

  /// Of the grid.
  struct Cell {
    int x = 0, z = 0;
  };
  /// The nearest one to the left below a place or, if not `floorToInt`, to the right above it.
  Cell GetVerticeCell(glm::vec3 worldPosition, bool floorToInt) const;
  /// Between the points around a place; 0 where there is no sand.
  float HeightAt(glm::vec3 worldPosition) const;
  /// What has changed in a row: its first and last point; none while the first lies behind the last.
  struct Stretch {
    int first = std::numeric_limits<int>::max(), last = -1;
    void Add(int x) { first = std::min(first, x), last = std::max(last, x); }
  };
  /// After changes of heights in rows from `firstRow` on: light, colours and the picture follow.
  void Refresh(int firstRow, std::span<const Stretch> rows);

  std::size_t changedFrom = 0, changedTo = 0;  // points that the picture doesn't show yet
};

/// Shows a field of sand. Its object is neither turned nor scaled.
class SandLevelProceduralMeshComponent final : public Component {
 public:
  SandLevelProceduralMeshComponent(Renderer& renderer, ViewSystem& view) : renderer_(renderer), view_(view) {}

  Ref<BoxCollider> meshVolume;  // what the sand covers, and how high it is without dunes
  Ref<MeshRenderer> meshRenderer;
  FIELDS(meshVolume, meshRenderer)

  void Construct(std::unique_ptr<ProceduralMeshInfo> info);
  bool HasSand() const { return info_ != nullptr; }
  ProceduralMeshInfo& MeshInfo() const { return *info_; }

  void OnAfterFrame() override;

 private:
  Renderer& renderer_;
  ViewSystem& view_;
  std::unique_ptr<ProceduralMeshInfo> info_;
  std::optional<LiveMesh> shown_;
};

/// Piles up fields of sand on components.
class SandLevelMeshGenerator {
 public:
  virtual ~SandLevelMeshGenerator() = default;
  virtual void Generate(const SandLevelProceduralMeshSettings& settings, SandLevelProceduralMeshComponent& component,
                        const SandLevelProceduralMeshConfig& config) = 0;
  /// With the heights that it had, of which there was `startVolume` at first. Heights that don't fit, as from a
  /// damaged file, are replaced by new ones.
  virtual void Restore(const SandLevelProceduralMeshSettings& settings, SandLevelProceduralMeshComponent& component,
                       const SandLevelProceduralMeshConfig& config, const std::vector<float>& yPositions,
                       double startVolume) = 0;
};
void BindSandLevelMeshGenerator(Container& container);
