#include <fmt/format.h>

#include <algorithm>
#include <array>
#include <cmath>
#include <cstring>
#include <glm/gtc/constants.hpp>
#include <map>
#include <set>
#include <sstream>
#include <unordered_map>

#include "engine/view/Mesh.h"
#include "tools/bake/Baker.h"
#include "tools/bake/Shapes.h"
#include "tools/bake/Solids.h"

namespace {

/// One element of a model file. Which fields count depends on the element:
///   box       size, radius of its edges
///   cylinder  size (radius, height, radius at the top; 0: the same), bevel
///   ball      size (radius)
///   outline   stands in the x-y plane: an outline, thickness, bevel
///   flat      lies on the ground: an outline, alpha, shadowed
///   shadow    a contact shadow: size (half width, half depth), alpha
///   triangles points: corners in threes
///   use       another model; paint: colours to exchange, in pairs of an old and a new name
/// An outline is one of: path (an SVG path on a board of 100, with `scale` as its size), rect (width, height, radius),
/// oval (radius x and y, growth, unevenness), ring (width, height, radius, thickness of a frame) or corners (x y
/// pairs).
struct ModelPart {
  glm::vec3 at{0};
  glm::quat turn{1, 0, 0, 0};
  glm::vec3 stretch{1};
  Colour colour;
  float gloss = 0;     // 0 wood, 1 glass, more shines by itself
  float foot = 0.84f;  // how dark the lower end is
  glm::vec3 size{1, 0, 0};
  float radius = 0.1f;
  float bevel = 0.05f;
  float thickness = 0.1f;
  float alpha = 1;
  bool shadowed = true;
  bool fine = false;  // rounder, for what fills the screen
  std::string path;
  float scale = 1;
  std::vector<float> rect;
  std::vector<float> oval;
  std::vector<float> ring;
  std::vector<float> corners;
  FIELDS(at, turn, stretch, colour, gloss, foot, size, radius, bevel, thickness, alpha, shadowed, fine, path, scale,
         rect, oval, ring, corners)
  RULES(gloss >= 0 && gloss <= 1.5f, foot > 0 && foot <= 1, alpha >= 0 && alpha <= 1)
};

constexpr float GlossRange = 1.5f;  // of vertex alpha on solid parts

/// Models that always stand upright and are seen from above, from some distance: their folders.
constexpr std::string_view Scenery[] = {"decoration/", "field/", "island/", "map/miniatures/", "nature/"};
/// Models that are baked in the colours of each season too: the beginnings of their names.
constexpr std::string_view Seasonal[] = {"decoration/", "map/island", "nature/"};

bool StartsWithOne(std::string_view name, std::span<const std::string_view> beginnings) {
  return std::any_of(beginnings.begin(), beginnings.end(),
                     [&](std::string_view start) { return name.starts_with(start); });
}

class ModelBaker {
 public:
  /// `season`: whose colours go before those of the same names; empty: none.
  ModelBaker(Baker& baker, std::string_view name, std::string season)
      : baker_(baker), season_(std::move(season)), isScenery_(StartsWithOne(name, Scenery)) {}

  MeshData Bake(const ContentFile& file) {
    files_ = {&file};
    Add(file, file.root, Pose{}, {});
    faults_.Throw();
    DropHidden(solids_, isScenery_);
    for (const Solid& solid : solids_) {
      for (const Vertex& corner : solid.corners) AddCorner(0, corner);
    }
    MeshData mesh;
    for (MeshData& part : parts_) {
      const auto first = static_cast<std::uint32_t>(mesh.indices.size());
      mesh.Add(part, Pose{});
      mesh.parts.push_back({first, static_cast<std::uint32_t>(part.indices.size())});
    }
    AddCasters(mesh);
    mesh.FindBounds();
    return mesh;
  }

 private:
  using Paints = std::map<std::string, std::string>;  // new colours by old ones

  static Paints PaintsOf(const Element& use) {
    Paints paints;
    std::istringstream names(use.Text("paint"));
    for (std::string from, to; names >> from >> to;) paints[from] = to;
    return paints;
  }

  void Add(const ContentFile& file, const Element& parent, const Pose& place, const Paints& paints) {
    for (const Element& element : parent.children) {
      Element own = element;
      own.children.clear();
      std::erase_if(own.attributes,
                    [](const auto& attribute) { return attribute.first == "model" || attribute.first == "paint"; });
      for (auto& [name, value] : own.attributes) {
        if (name != "colour") continue;
        if (const auto paint = paints.find(value); paint != paints.end()) value = paint->second;
        if (Colour own; baker_.LookUpColour(season_ + "." + value, own)) value = season_ + "." + value;
      }
      ModelPart part;
      ReadRecord(baker_, file, own, faults_, [&](RecordReader& reader) { reader.Read(part); });
      const Pose pose = Combine(place, {part.at, part.turn, part.stretch});
      if (element.name == "group") {
        Add(file, element, pose, paints);
      } else if (element.name == "use") {
        const std::string model = element.Text("model");
        if (!baker_.HasFile("models", model, ".xml")) {
          faults_.Add(file.path, element.line, fmt::format("there is no file models/{}.xml", model));
          continue;
        }
        const ContentFile& used = baker_.Model(model);
        if (std::find(files_.begin(), files_.end(), &used) != files_.end()) {
          faults_.Add(file.path, element.line, fmt::format("the model {} uses itself", model));
          continue;
        }
        files_.push_back(&used);
        Add(used, used.root, pose, PaintsOf(element));
        files_.pop_back();
      } else {
        try {
          AddShape(element.name, part, pose);
        } catch (const std::exception& error) {
          faults_.Add(file.path, element.line, error.what());
        }
      }
    }
  }

  void AddShape(const std::string& kind, const ModelPart& part, const Pose& pose) {
    const Detail detail = part.fine ? Detail::Fine : isScenery_ ? Detail::Plain : Detail::Usual;
    if (kind == "box") {
      return Paint(RoundedBox(part.size, part.radius, detail), RoundedBox(part.size, part.radius, Detail::Caster),
                   HullOfBox(part.size, part.radius), part, pose);
    }
    if (kind == "cylinder") {
      const float radius = part.size.x, height = part.size.y, top = part.size.z > 0 ? part.size.z : radius;
      return Paint(Cylinder(radius, top, height, part.bevel, detail),
                   Cylinder(radius, top, height, part.bevel, Detail::Caster),
                   HullOfCylinder(radius, top, height, part.bevel), part, pose);
    }
    if (kind == "ball") {
      return Paint(Ball(part.size.x, detail), Ball(part.size.x, Detail::Caster), HullOfBall(part.size.x), part, pose);
    }
    if (kind == "outline") {
      for (const Outline& outline : Outlines(part)) {
        Paint(Extrude(outline, part.thickness, part.bevel), Extrude(outline, part.thickness, 0), {}, part, pose);
      }
      return;
    }
    if (kind == "triangles") {
      Shape shape;
      for (std::size_t i = 0; i + 2 < part.corners.size(); i += 3) {
        shape.corners.emplace_back(part.corners[i], part.corners[i + 1], part.corners[i + 2]);
      }
      shape.FindNormals(0.6f);
      return Paint(shape, shape, {}, part, pose);
    }
    if (kind == "flat") {
      for (const Outline& outline : Outlines(part)) AddFlat(outline, part, pose);
      return;
    }
    if (kind == "shadow") return AddShadow(part, pose);
    throw std::runtime_error(fmt::format("there is no shape {}", kind));
  }

  static std::vector<Outline> Outlines(const ModelPart& part) {
    if (!part.path.empty()) return OutlinesOfPath(part.path, part.scale);
    if (part.rect.size() == 3) return {RoundedRectangle({part.rect[0], part.rect[1]}, part.rect[2])};
    if (part.ring.size() == 4) {
      const glm::vec2 size(part.ring[0], part.ring[1]);
      Outline frame = RoundedRectangle(size, part.ring[2]);
      frame.holes.push_back(RoundedRectangle(size - 2 * part.ring[3], part.ring[2] - part.ring[3]).outer);
      std::reverse(frame.holes[0].begin(), frame.holes[0].end());
      return {frame};
    }
    if (part.oval.size() == 4) return {SoftOval({part.oval[0], part.oval[1]}, part.oval[2], part.oval[3])};
    Outline outline;
    for (std::size_t i = 0; i + 1 < part.corners.size(); i += 2) {
      outline.outer.emplace_back(part.corners[i], part.corners[i + 1]);
    }
    float area = 0;
    for (std::size_t i = 0; i < outline.outer.size(); ++i) {
      const glm::vec2 a = outline.outer[i], b = outline.outer[(i + 1) % outline.outer.size()];
      area += a.x * b.y - a.y * b.x;
    }
    if (outline.outer.size() < 3) throw std::runtime_error("an outline needs path, rect, oval, ring or corners");
    if (area < 0) std::reverse(outline.outer.begin(), outline.outer.end());
    return {outline};
  }

  /// One colour a part. Its foot is darker and warmer; never grey.
  void Paint(const Shape& shape, const Shape& caster, Hull hull, const ModelPart& part, const Pose& pose) {
    Solid& solid = solids_.emplace_back();
    solid.pose = pose;
    solid.hull = std::move(hull);
    for (const glm::vec3 corner : caster.corners) solid.caster.push_back(PlaceIn(pose, corner));
    // Paint follows the part as it stands in its own group, so that a tilted sign is painted like a straight one.
    float low = 1e30f, high = -1e30f;
    for (const glm::vec3 corner : shape.corners) {
      const float y = (part.turn * (part.stretch * corner)).y;
      low = std::min(low, y);
      high = std::max(high, y);
    }
    for (std::size_t i = 0; i < shape.corners.size(); ++i) {
      const float y = (part.turn * (part.stretch * shape.corners[i])).y;
      const float up = (y - low) / std::max(1e-4f, high - low);
      const float k = part.foot + (1 - part.foot) * std::min(1.f, up * 1.4f);
      const Colour colour{part.colour.r * (0.5f + 0.5f * k), part.colour.g * k, part.colour.b * (0.2f + 0.8f * k),
                          part.gloss / GlossRange};
      Vertex vertex;
      vertex.position = PlaceIn(pose, shape.corners[i]);
      SetNormal(vertex, pose.rotation * (shape.normals[i] / glm::max(glm::abs(pose.scale), 1e-6f)));
      vertex.colour = PackedColour::Of(colour);
      solid.corners.push_back(vertex);
    }
  }

  /// Roads and ground are solid, so that they hide what lies below them. Those of different colours need different
  /// heights.
  void AddFlat(const Outline& outline, const ModelPart& part, const Pose& pose) {
    const Triangulation face = Triangulate(outline);
    const bool isSolid = part.shadowed && part.alpha == 1 && (pose.rotation * glm::vec3(0, 1, 0)).y > 0.99f;
    std::vector<Vertex> corners;
    for (const int index : face.triangles) {
      const glm::vec2 point = face.points[static_cast<std::size_t>(index)];
      Vertex vertex;
      vertex.position = PlaceIn(pose, {point.x, 0, point.y});
      vertex.colour = PackedColour::Of(part.colour.WithAlpha(isSolid ? 0 : part.alpha));
      if (!isSolid) {
        AddCorner(part.shadowed ? 1 : 2, vertex);
        continue;
      }
      corners.push_back(vertex);
      if (corners.size() % 3 > 0) continue;
      Vertex* triangle = &corners[corners.size() - 3];
      const glm::vec3 origin = triangle[0].position;
      if (glm::cross(triangle[1].position - origin, triangle[2].position - origin).y < 0) {
        std::swap(triangle[1], triangle[2]);
      }
    }
    if (isSolid) solids_.push_back({std::move(corners), {}, pose, {}});
  }

  /// A soft patch under what stands on the ground: dark in the middle, clear at the rim.
  void AddShadow(const ModelPart& part, const Pose& pose) {
    constexpr int corners = 28;
    constexpr std::array<glm::vec2, 4> rings = {glm::vec2(0, 1), {0.55f, 0.82f}, {0.8f, 0.35f}, {1, 0}};
    Colour colour;
    baker_.LookUpColour("contactShadow", colour);
    const auto corner = [&](glm::vec2 ring, int i) {
      const float angle = static_cast<float>(i) / corners * glm::two_pi<float>();
      const float c = std::cos(angle), s = std::sin(angle);
      const float reach = std::pow(std::pow(std::abs(c), 4.f) + std::pow(std::abs(s), 4.f), -0.25f) * ring.x;
      Vertex vertex;
      vertex.position =
          pose.position + pose.rotation * (pose.scale * glm::vec3(c * reach * part.size.x, 0, s * reach * part.size.y));
      vertex.colour = PackedColour::Of(colour.WithAlpha(part.alpha * ring.y));
      AddCorner(2, vertex);
    };
    for (std::size_t ring = 0; ring + 1 < rings.size(); ++ring) {
      for (int i = 0; i < corners; ++i) {
        corner(rings[ring], i);
        corner(rings[ring + 1], i + 1);
        corner(rings[ring + 1], i);
        if (ring == 0) continue;
        corner(rings[ring], i);
        corner(rings[ring], i + 1);
        corner(rings[ring + 1], i + 1);
      }
    }
  }

  static glm::vec3 PlaceIn(const Pose& pose, glm::vec3 corner) {
    return pose.position + pose.rotation * (pose.scale * corner);
  }

  /// Behind all parts: they cast the shadow in place of the solid ones.
  void AddCasters(MeshData& mesh) const {
    MeshData casters;
    std::map<std::array<float, 3>, std::uint32_t> known;
    for (const Solid& solid : solids_) {
      for (const glm::vec3 corner : solid.caster) {
        const auto [found, isNew] =
            known.try_emplace({corner.x, corner.y, corner.z}, static_cast<std::uint32_t>(casters.vertices.size()));
        if (isNew) casters.vertices.emplace_back().position = corner;
        casters.indices.push_back(found->second);
      }
    }
    mesh.Add(casters, Pose{});
  }

  /// Equal corners become one.
  void AddCorner(std::size_t to, const Vertex& vertex) {
    MeshData& part = parts_[to];
    const std::string_view bytes(reinterpret_cast<const char*>(&vertex), sizeof vertex);
    const auto [found, isNew] =
        known_[to].try_emplace(std::string(bytes), static_cast<std::uint32_t>(part.vertices.size()));
    if (isNew) part.vertices.push_back(vertex);
    part.indices.push_back(found->second);
  }

  Baker& baker_;
  std::string season_;
  bool isScenery_;
  ContentFaults faults_;
  std::vector<const ContentFile*> files_;  // those that are being read: each is used by the one before
  std::vector<Solid> solids_;
  std::array<MeshData, BakedPartCount> parts_;
  std::array<std::unordered_map<std::string, std::uint32_t>, BakedPartCount> known_;
};

void BakeModel(Baker& baker, const std::string& name, const std::string& season) {
  const std::string output = "models/" + (season.empty() ? name : season + "/" + name) + ".mesh";
  baker.Keep(output);
  // What a model uses is known only from its file; reading is cheap, baking is not.
  bool stale = baker.IsStale(output, "models/" + name + ".xml");
  const ContentFile& file = baker.Model(name);
  std::set<std::string> looked;
  const std::function<void(const Element&)> look = [&](const Element& element) {
    if (element.name == "use") {
      const std::string used = element.Text("model");
      if (looked.insert(used).second && baker.HasFile("models", used, ".xml")) {
        stale = stale || baker.IsStale(output, "models/" + used + ".xml");
        look(baker.Model(used).root);
      }
    }
    for (const Element& child : element.children) look(child);
  };
  look(file.root);
  if (!stale) return;
  const std::vector<std::uint8_t> bytes = SaveMesh(ModelBaker(baker, name, season).Bake(file));
  baker.Write(output, {reinterpret_cast<const char*>(bytes.data()), bytes.size()});
}

}  // namespace

void BakeModels(Baker& baker) {
  namespace fs = std::filesystem;
  const fs::path folder = baker.Source() / "models";
  if (!fs::exists(folder)) return;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".xml") continue;
    const std::string name = fs::relative(entry.path(), folder).replace_extension();
    BakeModel(baker, name, {});
    if (!StartsWithOne(name, Seasonal)) continue;
    for (const std::string& season : baker.Seasons()) BakeModel(baker, name, season);
  }
}
