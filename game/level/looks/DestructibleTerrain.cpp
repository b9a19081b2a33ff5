#include "game/level/looks/DestructibleTerrain.h"

#include <algorithm>
#include <cmath>
#include <glm/geometric.hpp>

#include "game/level/field/LevelMapGenerator.h"

using ClipperLib::cInt;

namespace {

constexpr double TouchingLines = 100;  // 1/1000 unit: the edge of a lane is no overlap with the lane

struct Rectangle {
  IntPoint low, high;
};
Rectangle Around(const Outlines& outlines) {
  if (outlines.empty()) return {};
  Rectangle all{outlines[0][0], outlines[0][0]};
  for (const Outline& outline : outlines) {
    for (const IntPoint point : outline) {
      all.low = {std::min(all.low.X, point.X), std::min(all.low.Y, point.Y)};
      all.high = {std::max(all.high.X, point.X), std::max(all.high.Y, point.Y)};
    }
  }
  return all;
}

/// Positive to the left of the way from `from` to `to`, and the larger the further away.
cInt SideOf(IntPoint from, IntPoint to, IntPoint point) {
  return (to.X - from.X) * (point.Y - from.Y) - (to.Y - from.Y) * (point.X - from.X);
}

/// A side of `polygon` runs between the two. When none does they may still be apart.
bool ArePartedBySideOf(const Outline& polygon, const Outline& other) {
  for (std::size_t i = 0; i < polygon.size(); ++i) {
    const IntPoint from = polygon[i], to = polygon[(i + 1) % polygon.size()];
    const auto reach = [&](const Outline& outline) {
      std::pair<cInt, cInt> range{INT64_MAX, INT64_MIN};
      for (const IntPoint point : outline) {
        const cInt side = SideOf(from, to, point);
        range = {std::min(range.first, side), std::max(range.second, side)};
      }
      return range;
    };
    const auto own = reach(polygon), others = reach(other);
    const auto touching = static_cast<cInt>(
        TouchingLines * std::hypot(static_cast<double>(to.X - from.X), static_cast<double>(to.Y - from.Y)));
    if (own.first >= others.second - touching || own.second <= others.first + touching) return true;
  }
  return false;
}

/// `box` is convex and counter-clockwise.
bool Crosses(const Outline& box, IntPoint a, IntPoint b) {
  double first = 0, last = 1;  // of the way from a to b: what lies within the box
  for (std::size_t i = 0; i < box.size(); ++i) {
    const IntPoint from = box[i], to = box[(i + 1) % box.size()];
    const auto atA = static_cast<double>(SideOf(from, to, a)), atB = static_cast<double>(SideOf(from, to, b));
    if (atA < 0 && atB < 0) return false;
    if (atA < 0) first = std::max(first, atA / (atA - atB));
    if (atB < 0) last = std::min(last, atA / (atA - atB));
  }
  return first <= last;
}
bool Touches(const Outline& box, const Outline& outline) {
  for (std::size_t i = 0; i < outline.size(); ++i) {
    if (Crosses(box, outline[i], outline[(i + 1) % outline.size()])) return true;
  }
  return ClipperLib::PointInPolygon(box[0], outline) != 0;
}

double SizeOf(const Outlines& outlines) {
  double size = 0;
  for (const Outline& outline : outlines) size += ClipperLib::Area(outline);
  return size;
}

}  // namespace

bool DestructibleTerrainSettings::CoversItsPartOfTheLevel() const {
  const glm::vec2 size = BlockSize * glm::vec2(ResolutionX, ResolutionY);
  return glm::distance(size, glm::vec2(PartSide)) < 0.01f;
}

DestructibleTerrain::DestructibleTerrain(const DestructibleTerrainSettings& settings, glm::vec2 corner,
                                         int fullProgress, int materialIndex)
    : settings_(settings),
      corner_(corner),
      fullProgress_(fullProgress),
      materialIndex_(materialIndex),
      side_(VectorEx::ToVector2i({settings.BlockSize, 0}).X),
      blocks_(static_cast<std::size_t>(settings.ResolutionX * settings.ResolutionY)) {
  for (int number = 0; number < static_cast<int>(blocks_.size()); ++number) {
    const cInt x = number % settings.ResolutionX * side_, y = number / settings.ResolutionX * side_;
    DestructibleBlock& block = blocks_[static_cast<std::size_t>(number)];
    block.Number = number;
    Replace(block, {{{x, y + side_}, {x, y}, {x + side_, y}, {x + side_, y + side_}}});
    block.Version = 0;
  }
  fullMagnitude_ = magnitude_;
}

glm::vec2 DestructibleTerrain::Size() const {
  return glm::vec2(settings_.ResolutionX, settings_.ResolutionY) * settings_.BlockSize;
}

int DestructibleTerrain::CurrentProgress() const {
  return static_cast<int>((fullMagnitude_ - magnitude_) * fullProgress_ / fullMagnitude_);
}

BlockSimplification DestructibleTerrain::SidesOf(int number) const {
  const int x = number % settings_.ResolutionX, y = number / settings_.ResolutionX;
  const auto low = [this](int index) { return index == 0 ? -side_ : index * side_; };
  const auto high = [this](int index, int count) { return (index == count - 1 ? count + 1 : index + 1) * side_; };
  const auto epsilon = static_cast<cInt>(settings_.SimplifyEpsilonPercent / 100 * static_cast<float>(side_));
  return {epsilon, {low(x), low(y)}, {high(x, settings_.ResolutionX), high(y, settings_.ResolutionY)}};
}

bool DestructibleTerrain::ExecuteClip(const Outline& clip, glm::vec2 centre, float radius) {
  const auto range = [&](float at, int count) {
    const float low = std::floor((at - radius) / settings_.BlockSize),
                high = std::floor((at + radius) / settings_.BlockSize);
    return std::pair(static_cast<int>(std::clamp(low, 0.f, static_cast<float>(count))),
                     static_cast<int>(std::clamp(high, -1.f, static_cast<float>(count - 1))));
  };
  const auto [left, right] = range(centre.x, settings_.ResolutionX);
  const auto [near, far] = range(centre.y, settings_.ResolutionY);
  bool hasCut = false;
  for (int x = left; x <= right; ++x) {
    for (int y = near; y <= far; ++y) {
      hasCut |= Cut(blocks_[static_cast<std::size_t>(x + y * settings_.ResolutionX)], clip);
    }
  }
  return hasCut;
}

bool DestructibleTerrain::Cut(DestructibleBlock& block, const Outline& clip) {
  Outlines kept, touched;
  for (const Outline& outline : block.Polygons) (ArePartedBySideOf(clip, outline) ? kept : touched).push_back(outline);
  if (touched.empty()) return false;

  ClipperLib::Clipper clipper;
  clipper.AddPaths(touched, ClipperLib::ptSubject, true);
  clipper.AddPath(clip, ClipperLib::ptClip, true);
  Outlines left;
  clipper.Execute(ClipperLib::ctDifference, left, ClipperLib::pftNonZero, ClipperLib::pftNonZero);
  if (SizeOf(left) >= SizeOf(touched)) return false;  // they were apart after all

  const BlockSimplification sides = SidesOf(block.Number);
  for (Outline& outline : left) {
    sides.Execute(outline);
    if (!sides.IsSliver(outline)) kept.push_back(std::move(outline));
  }
  Replace(block, std::move(kept));
  return true;
}

void DestructibleTerrain::Replace(DestructibleBlock& block, Outlines polygons) {
  const Rectangle remains = Around(polygons);
  const std::int64_t magnitude = (remains.high.X - remains.low.X) * (remains.high.Y - remains.low.Y);
  magnitude_ += magnitude - block.CurrentMagnitude;
  block.CurrentMagnitude = magnitude;
  block.Polygons = std::move(polygons);
  ++block.Version;
}

bool DestructibleTerrain::RestoreTerrainPart(int number, Outlines polygons) {
  if (number < 0 || number >= static_cast<int>(blocks_.size())) return false;
  const IntPoint low{number % settings_.ResolutionX * side_, number / settings_.ResolutionX * side_};
  const auto isWithin = [&](IntPoint point) {
    return point.X >= low.X && point.X <= low.X + side_ && point.Y >= low.Y && point.Y <= low.Y + side_;
  };
  for (const Outline& outline : polygons) {
    if (outline.size() < 3 || !std::all_of(outline.begin(), outline.end(), isWithin)) return false;
  }
  Replace(blocks_[static_cast<std::size_t>(number)], std::move(polygons));
  return true;
}

bool DestructibleTerrain::Covers(glm::vec2 place) const {
  if (glm::clamp(place, glm::vec2(0), Size()) != place) return false;
  const glm::ivec2 last(settings_.ResolutionX - 1, settings_.ResolutionY - 1);
  const glm::ivec2 cell = glm::min(glm::ivec2(place / settings_.BlockSize), last);
  const DestructibleBlock& block = blocks_[static_cast<std::size_t>(cell.x + cell.y * settings_.ResolutionX)];
  if (block.Version == 0) return true;
  const IntPoint point = VectorEx::ToVector2i(place);
  return std::any_of(block.Polygons.begin(), block.Polygons.end(),
                     [&](const Outline& outline) { return ClipperLib::PointInPolygon(point, outline) != 0; });
}

std::vector<const DestructibleBlock*> DestructibleTerrain::Touching(const Outline& box) const {
  const Rectangle around = Around({box});
  const auto index = [this](cInt at, int count) {
    return static_cast<int>(std::clamp<cInt>(at / side_, 0, count - 1));
  };
  std::vector<const DestructibleBlock*> found;
  for (int y = index(around.low.Y, settings_.ResolutionY); y <= index(around.high.Y, settings_.ResolutionY); ++y) {
    for (int x = index(around.low.X, settings_.ResolutionX); x <= index(around.high.X, settings_.ResolutionX); ++x) {
      const DestructibleBlock& block = blocks_[static_cast<std::size_t>(x + y * settings_.ResolutionX)];
      const auto touches = [&](const Outline& outline) { return Touches(box, outline); };
      if (std::any_of(block.Polygons.begin(), block.Polygons.end(), touches)) found.push_back(&block);
    }
  }
  return found;
}

std::pair<glm::vec2, glm::vec2> DestructibleTerrain::ExtentOf(const DestructibleBlock& block) {
  const Rectangle remains = Around(block.Polygons);
  return {VectorEx::ToVector2f(remains.low), VectorEx::ToVector2f(remains.high)};
}
