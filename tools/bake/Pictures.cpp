#include <fmt/format.h>
#include <librsvg/rsvg.h>

#include <algorithm>
#include <cmath>
#include <cstring>

#include "engine/base/Files.h"
#include "engine/view/Renderer.h"
#include "tools/bake/Baker.h"

namespace {

namespace fs = std::filesystem;

/// An SVG drawn to pixels; colours are multiplied with their opacity.
struct Drawing {
  ImageData image;
  glm::vec2 size{0};  // as its author drew it
};

Drawing Draw(const fs::path& file, const std::string& name, float (*pixelsPerUnit)(glm::vec2 size)) {
  GError* error = nullptr;
  RsvgHandle* svg = rsvg_handle_new_from_file(file.c_str(), &error);
  if (!svg) {
    const std::string words = error ? error->message : "it cannot be read";
    g_clear_error(&error);
    throw ContentError(fmt::format("{}:1: {}", name, words));
  }
  gboolean hasWidth, hasHeight, hasBox;
  RsvgLength width, height;
  RsvgRectangle box;
  rsvg_handle_get_intrinsic_dimensions(svg, &hasWidth, &width, &hasHeight, &height, &hasBox, &box);
  if (!hasBox) {
    g_object_unref(svg);
    throw ContentError(fmt::format("{}:1: <svg> needs a viewBox; its size is the picture's", name));
  }
  Drawing drawing;
  drawing.size = {box.width, box.height};
  const float scale = pixelsPerUnit(drawing.size);
  drawing.image.width = std::max(1, static_cast<int>(std::lround(drawing.size.x * scale)));
  drawing.image.height = std::max(1, static_cast<int>(std::lround(drawing.size.y * scale)));
  cairo_surface_t* surface = cairo_image_surface_create(CAIRO_FORMAT_ARGB32, drawing.image.width, drawing.image.height);
  cairo_t* cairo = cairo_create(surface);
  const RsvgRectangle area{0, 0, static_cast<double>(drawing.image.width), static_cast<double>(drawing.image.height)};
  rsvg_handle_render_document(svg, cairo, &area, nullptr);
  cairo_surface_flush(surface);
  const unsigned char* rows = cairo_image_surface_get_data(surface);
  const int stride = cairo_image_surface_get_stride(surface);
  drawing.image.pixels.resize(static_cast<std::size_t>(drawing.image.width * drawing.image.height * 4));
  std::uint8_t* to = drawing.image.pixels.data();
  for (int y = 0; y < drawing.image.height; ++y) {
    for (int x = 0; x < drawing.image.width; ++x, to += 4) {
      const unsigned char* pixel = rows + y * stride + x * 4;  // blue, green, red, alpha
      to[0] = pixel[2];
      to[1] = pixel[1];
      to[2] = pixel[0];
      to[3] = pixel[3];
    }
  }
  cairo_destroy(cairo);
  cairo_surface_destroy(surface);
  g_object_unref(svg);
  return drawing;
}

std::vector<std::string> DrawingsIn(const fs::path& folder) {
  std::vector<std::string> names;
  if (!fs::exists(folder)) return names;
  for (const auto& entry : fs::recursive_directory_iterator(folder)) {
    if (entry.path().extension() == ".svg") names.push_back(fs::relative(entry.path(), folder).replace_extension());
  }
  std::sort(names.begin(), names.end());
  return names;
}

void Append(std::string& bytes, const void* data, std::size_t size) {
  bytes.append(static_cast<const char*>(data), size);
}

constexpr int SheetSize = 2048;
constexpr int Gap = 8;  // pixels between sprites: smaller copies of the sheet mix neighbours

/// Small signs are shown enlarged at times, large pictures are not.
float SpriteDensity(glm::vec2 size) {
  return std::max(size.x, size.y) <= 128 ? 2.f : 1.25f;
}

}  // namespace

void BakeTextures(Baker& baker) {
  for (const std::string& name : DrawingsIn(baker.Source() / "textures")) {
    const std::string input = "textures/" + name + ".svg", output = "textures/" + name + ".image";
    if (!baker.IsStale(output, input)) continue;
    Drawing drawing = Draw(baker.Source() / input, input, [](glm::vec2) { return 1.f; });
    for (std::size_t i = 0; i < drawing.image.pixels.size(); i += 4) {  // surfaces in the world want plain colours
      std::uint8_t* pixel = &drawing.image.pixels[i];
      for (int part = 0; part < 3 && pixel[3] > 0; ++part)
        pixel[part] = static_cast<std::uint8_t>(pixel[part] * 255 / pixel[3]);
    }
    std::string bytes;
    Append(bytes, &drawing.image.width, sizeof(int));
    Append(bytes, &drawing.image.height, sizeof(int));
    Append(bytes, drawing.image.pixels.data(), drawing.image.pixels.size());
    baker.Write(output, bytes);
  }
}

void BakeSprites(Baker& baker) {
  const std::vector<std::string> names = DrawingsIn(baker.Source() / "sprites");
  std::string list;
  for (const std::string& name : names) list += name + "\n";
  const std::string outputs[] = {"sprites/atlas.image", "sprites/index.txt", "sprites/list.txt"};
  const std::optional<std::string> before = Files::Read(baker.Target() / outputs[2]);
  const bool stale = before != list || std::any_of(names.begin(), names.end(), [&](const std::string& name) {
                       return baker.IsStale(outputs[0], "sprites/" + name + ".svg");
                     });
  if (!stale) return;

  std::vector<std::pair<std::string, Drawing>> drawings;
  for (const std::string& name : names) {
    drawings.emplace_back(
        name, Draw(baker.Source() / ("sprites/" + name + ".svg"), "sprites/" + name + ".svg", SpriteDensity));
  }
  std::stable_sort(drawings.begin(), drawings.end(), [](const auto& a, const auto& b) {
    return a.second.image.height > b.second.image.height;  // rows of like height waste little
  });
  std::vector<std::vector<std::uint8_t>> sheets;
  std::string index;
  glm::ivec2 at(SheetSize);
  int rowHeight = 0;
  for (const auto& [name, drawing] : drawings) {
    const ImageData& image = drawing.image;
    if (image.width + 2 * Gap > SheetSize || image.height + 2 * Gap > SheetSize) {
      throw ContentError(fmt::format("sprites/{}.svg:1: it is too large", name));
    }
    if (at.x + image.width + Gap > SheetSize) {
      at = {Gap, at.y + rowHeight + Gap};
      rowHeight = 0;
    }
    if (at.y + image.height + Gap > SheetSize) {
      sheets.emplace_back(static_cast<std::size_t>(SheetSize * SheetSize * 4));
      at = {Gap, Gap};
      rowHeight = 0;
    }
    for (int y = 0; y < image.height; ++y) {
      std::memcpy(&sheets.back()[static_cast<std::size_t>(((at.y + y) * SheetSize + at.x) * 4)],
                  &image.pixels[static_cast<std::size_t>(y * image.width * 4)],
                  static_cast<std::size_t>(image.width * 4));
    }
    index += fmt::format("{} {} {} {} {} {} {} {}\n", name, sheets.size() - 1, at.x, at.y, image.width, image.height,
                         drawing.size.x, drawing.size.y);
    at.x += image.width + Gap;
    rowHeight = std::max(rowHeight, image.height);
  }
  if (sheets.empty()) return;
  const int header[3] = {SheetSize, SheetSize, static_cast<int>(sheets.size())};
  std::string atlas;
  Append(atlas, header, sizeof header);
  for (const auto& sheet : sheets) Append(atlas, sheet.data(), sheet.size());
  baker.Write(outputs[0], atlas);
  baker.Write(outputs[1], index);
  baker.Write(outputs[2], list);
}
