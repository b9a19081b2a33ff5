#include "engine/device/PictureFiles.h"

#include <cstdlib>
#include <memory>
#include <stdexcept>

#define STB_IMAGE_IMPLEMENTATION
#define STBI_ONLY_PNG
#define STB_IMAGE_WRITE_IMPLEMENTATION
#pragma GCC diagnostic push
#pragma GCC diagnostic ignored "-Wmissing-field-initializers"
#pragma GCC diagnostic ignored "-Wunused-function"
#include <stb/stb_image.h>
#include <stb/stb_image_write.h>
#pragma GCC diagnostic pop

namespace {

constexpr int Reduction = 4;
constexpr int PlainDifference = 24;  // of one colour, out of 255

ImageData Reduced(const ImageData& image) {
  ImageData small{image.width / Reduction, image.height / Reduction, {}};
  for (int y = 0; y < small.height; ++y) {
    for (int x = 0; x < small.width; ++x) {
      for (int channel = 0; channel < 4; ++channel) {
        int sum = 0;
        for (int i = 0; i < Reduction * Reduction; ++i) {
          const int at = (y * Reduction + i / Reduction) * image.width + x * Reduction + i % Reduction;
          sum += image.pixels[static_cast<std::size_t>(at * 4 + channel)];
        }
        small.pixels.push_back(static_cast<std::uint8_t>(sum / (Reduction * Reduction)));
      }
    }
  }
  return small;
}

}  // namespace

void SavePicture(const ImageData& image, const std::filesystem::path& file) {
  std::vector<std::uint8_t> pixels = image.pixels;
  for (std::size_t i = 3; i < pixels.size(); i += 4) pixels[i] = 255;
  if (!stbi_write_png(file.c_str(), image.width, image.height, 4, pixels.data(), image.width * 4)) {
    throw std::runtime_error(fmt::format("{} cannot be written", file.string()));
  }
}

float DifferenceToKept(const ImageData& image, const std::filesystem::path& kept) {
  const ImageData now = Reduced(image);
  if (!std::filesystem::exists(kept)) {
    SavePicture(now, kept);
    return 0;
  }
  int width = 0, height = 0, channels = 0;
  const std::unique_ptr<stbi_uc, void (*)(void*)> before(stbi_load(kept.c_str(), &width, &height, &channels, 4),
                                                         stbi_image_free);
  if (!before) throw std::runtime_error(fmt::format("{} cannot be read", kept.string()));
  if (width != now.width || height != now.height) return 1;
  int different = 0;
  for (int pixel = 0; pixel < width * height; ++pixel) {
    int most = 0;
    for (int channel = 0; channel < 3; ++channel) {
      const auto at = static_cast<std::size_t>(pixel * 4 + channel);
      most = std::max(most, std::abs(now.pixels[at] - before.get()[at]));
    }
    different += most > PlainDifference;
  }
  return static_cast<float>(different) / static_cast<float>(width * height);
}
