#include "engine/view/Renderer.h"

namespace {

class NullRenderer final : public Renderer {
 public:
  explicit NullRenderer(glm::ivec2 screenSize) : screenSize_(screenSize) {}
  MeshId CreateMesh(const MeshData&) override { return static_cast<MeshId>(++last_); }
  void ChangeMesh(MeshId, const MeshData&) override {}
  void ChangeVertices(MeshId, std::size_t, std::span<const Vertex>) override {}
  void DestroyMesh(MeshId) override {}
  TextureId CreateTexture(const ImageData&) override { return static_cast<TextureId>(++last_); }
  TextureId CreateTexture(int, int) override { return static_cast<TextureId>(++last_); }
  void FillTexture(TextureId, int, int, glm::ivec2, std::span<const std::uint8_t>) override {}
  TextureId CreateTarget(int, int) override { return static_cast<TextureId>(++last_); }
  void DestroyTexture(TextureId) override {}
  void SetSprites(const LayeredImage&) override {}
  void SetLetters(const LayeredImage&) override {}
  glm::ivec2 ScreenSize() const override { return screenSize_; }
  void Draw(const Picture&) override {}

 private:
  glm::ivec2 screenSize_;
  std::uint32_t last_ = 0;
};

}  // namespace

std::unique_ptr<Renderer> MakeNullRenderer(glm::ivec2 screenSize) {
  return std::make_unique<NullRenderer>(screenSize);
}
