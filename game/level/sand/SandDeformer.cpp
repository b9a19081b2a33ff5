#include "game/level/sand/SandDeformer.h"

namespace {

constexpr float DeformStep = 0.5f;  // of its way down, at most, that a point sinks in a step
constexpr float Deepest = -0.5f;
constexpr float SlidingRim = 0.01f;  // so close to the sphere's edge the sand only slides

class SandLevelMeshDeformerImpl final : public SandLevelMeshDeformer {
 public:
  void DeformMesh(ProceduralMeshInfo& info, glm::vec3 deformerCenter, float deformerRadius) override {
    const Request due = std::exchange(request_, {info, deformerCenter, deformerRadius});
    if (ProceduralMeshInfo* field = due.field.Get()) Complete(*field, due.center, due.radius);
  }

 private:
  struct Request {
    Ref<ProceduralMeshInfo> field;
    glm::vec3 center{0};
    float radius = 0;
  };

  void Complete(ProceduralMeshInfo& field, glm::vec3 center, float radius) {
    const ProceduralMeshInfo::Cell from = field.GetVerticeCell(center - radius, true);
    const ProceduralMeshInfo::Cell to = field.GetVerticeCell(center + radius, false);
    center -= field.meshWorldPoint;
    double taken = 0, slid = 0;
    for (int z = from.z; z <= to.z; ++z) {
      Vertex* row = &field.mesh.vertices[static_cast<std::size_t>(z * field.xSize)];
      for (int x = from.x; x <= to.x; ++x) {
        glm::vec3& point = row[x].position;
        const glm::vec3 way = point - center;
        const float near = 1 - glm::dot(way, way) / (radius * radius);
        if (near <= 0 || point.y <= Deepest) continue;
        const float before = std::max(0.f, point.y);
        point.y += (Deepest - point.y) * std::min(1.f, near * DeformStep);
        (near > SlidingRim ? taken : slid) += before - std::max(0.f, point.y);
      }
    }
    field.Refresh(from, to);
    field.volume -= taken + slid;
    OnCompleteDeform.Raise(field.meshStep * static_cast<float>(taken) * field.meshStep, field);
  }

  Request request_;
};

}  // namespace

void BindSandLevelMeshDeformer(Container& container) {
  container.Single<SandLevelMeshDeformerImpl>().As<SandLevelMeshDeformer>();
}
