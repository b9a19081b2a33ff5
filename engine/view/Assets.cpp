#include "engine/view/Assets.h"

#include <fmt/format.h>

#include <cstring>
#include <sstream>
#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/base/Log.h"

namespace {

class AssetsImpl final : public Assets {
 public:
  AssetsImpl(Content& content, Renderer& renderer) : content_(content), renderer_(renderer) { ReadSprites(); }

  const SharedMesh& Mesh(const ModelName& name) override {
    return Mesh(name.name, [&] { return LoadMesh(Read("models/" + name.name + ".mesh")); });
  }
  const SharedMesh& Mesh(const std::string& name, const std::function<MeshData()>& make) override {
    auto& shared = meshes_[name];
    if (!shared) {
      auto data = std::make_shared<const MeshData>(make());
      shared = std::make_unique<SharedMesh>(SharedMesh{renderer_.CreateMesh(*data), data->bounds,
                                                       std::max<int>(1, static_cast<int>(data->parts.size())), data});
    }
    return *shared;
  }

  TextureId Texture(const TextureName& name) override {
    auto [found, isNew] = textures_.try_emplace(name.name, TextureId::None);
    if (isNew) {
      const std::string bytes = Read("textures/" + name.name + ".image");
      ImageData image;
      std::memcpy(&image.width, bytes.data(), sizeof(int));
      std::memcpy(&image.height, bytes.data() + sizeof(int), sizeof(int));
      image.pixels.assign(bytes.begin() + 2 * sizeof(int), bytes.end());
      found->second = renderer_.CreateTexture(image);
    }
    return found->second;
  }

  SpritePlace Sprite(std::string_view name) const override {
    const auto found = sprites_.find(std::string(name));
    return found == sprites_.end() ? SpritePlace{} : found->second;
  }

 private:
  std::string Read(const std::string& path) const {
    std::optional<std::string> bytes = Files::Read(content_.Folder() / path);
    if (!bytes) throw ContentError(path + ":1: there is no such file; has it been baked?");
    return std::move(*bytes);
  }

  /// The index has one sprite a line: name, layer, x, y, width and height in pixels, width and height in canvas units.
  void ReadSprites() {
    if (!content_.HasFile("sprites", "index", ".txt")) return;
    const std::string atlas = Read("sprites/atlas.image");
    int size[3];  // width, height, layers
    std::memcpy(size, atlas.data(), sizeof size);
    const auto* pixels = reinterpret_cast<const std::uint8_t*>(atlas.data()) + sizeof size;
    renderer_.SetSprites({size[0], size[1], size[2], 4, {pixels, atlas.size() - sizeof size}});
    std::istringstream index(Read("sprites/index.txt"));
    std::string name;
    SpritePlace place;
    for (glm::vec4 at; index >> name >> place.layer >> at.x >> at.y >> at.z >> at.w >> place.size.x >> place.size.y;) {
      const glm::vec4 sheet(size[0], size[1], size[0], size[1]);
      place.area = glm::vec4(at.x, at.y, at.x + at.z, at.y + at.w) / sheet;
      sprites_[name] = place;
    }
  }

  Content& content_;
  Renderer& renderer_;
  std::unordered_map<std::string, std::unique_ptr<SharedMesh>> meshes_;
  std::unordered_map<std::string, TextureId> textures_;
  std::unordered_map<std::string, SpritePlace> sprites_;
};

}  // namespace

std::unique_ptr<Assets> MakeAssets(Content& content, Renderer& renderer) {
  return std::make_unique<AssetsImpl>(content, renderer);
}
