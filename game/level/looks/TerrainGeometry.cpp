#include "game/level/looks/TerrainGeometry.h"

#include <algorithm>
#include <cmath>

using ClipperLib::cInt;

namespace {

/// Twice the size of the triangle, positive when it runs counter-clockwise.
cInt Cross(IntPoint a, IntPoint b, IntPoint c) {
  return (b.X - a.X) * (c.Y - a.Y) - (b.Y - a.Y) * (c.X - a.X);
}

bool LiesStrictlyInside(IntPoint point, IntPoint a, IntPoint b, IntPoint c) {
  const cInt one = Cross(a, b, point), two = Cross(b, c, point), three = Cross(c, a, point);
  return (one > 0 && two > 0 && three > 0) || (one < 0 && two < 0 && three < 0);
}

/// Ramer, Douglas and Peucker: between two points that stay, the one furthest from their line stays too, until none is
/// further than epsilon.
class Thinning {
 public:
  Thinning(const BlockSimplification& block, const Outline& outline)
      : block_(block), outline_(outline), isGone_(outline.size()) {}

  void Between(std::size_t first, std::size_t last) {
    if (last - first < 2) return;
    const IntPoint from = outline_[first], to = outline_[last];
    const auto dx = static_cast<double>(to.X - from.X), dy = static_cast<double>(to.Y - from.Y);
    const double length = std::hypot(dx, dy);
    std::size_t furthest = first + 1;
    double most = -1;
    for (std::size_t i = first + 1; i < last; ++i) {
      const auto x = static_cast<double>(outline_[i].X - from.X), y = static_cast<double>(outline_[i].Y - from.Y);
      const double distance = length > 0 ? std::abs(x * dy - y * dx) / length : std::hypot(x, y);
      if (distance > most) {
        most = distance;
        furthest = i;
      }
    }
    if (most > static_cast<double>(block_.epsilon)) {
      Between(first, furthest);
      Between(furthest, last);
      return;
    }
    for (std::size_t i = first + 1; i < last; ++i) isGone_[i] = IsInside(outline_[i]);
  }
  const std::vector<bool>& Gone() const { return isGone_; }

 private:
  bool IsInside(IntPoint point) const {
    const auto between = [this](cInt low, cInt at, cInt high) {
      return low + block_.epsilon < at && at < high - block_.epsilon;
    };
    return between(block_.lower.X, point.X, block_.upper.X) && between(block_.lower.Y, point.Y, block_.upper.Y);
  }

  const BlockSimplification& block_;
  const Outline& outline_;
  std::vector<bool> isGone_;
};

}  // namespace

void BlockSimplification::Execute(Outline& outline) const {
  if (epsilon <= 0 || outline.size() < 4) return;
  Thinning thinning(*this, outline);
  thinning.Between(0, outline.size() - 1);
  std::size_t kept = 0;
  for (std::size_t i = 0; i < outline.size(); ++i) {
    if (!thinning.Gone()[i]) outline[kept++] = outline[i];
  }
  outline.resize(kept);
}

bool BlockSimplification::IsSliver(const Outline& outline) const {
  if (outline.size() < 3) return true;
  IntPoint low = outline[0], high = outline[0];
  cInt size = 0;  // twice
  for (std::size_t i = 0; i < outline.size(); ++i) {
    const IntPoint point = outline[i], last = outline[(i + outline.size() - 1) % outline.size()];
    const cInt length = std::abs(point.X - last.X) + std::abs(point.Y - last.Y);
    if (length > 2 * epsilon && IsShared(last, point)) return false;
    low = {std::min(low.X, point.X), std::min(low.Y, point.Y)};
    high = {std::max(high.X, point.X), std::max(high.Y, point.Y)};
    if (i > 1) size += Cross(outline[0], outline[i - 1], point);
  }
  return std::abs(size) <= 2 * epsilon * std::max(high.X - low.X, high.Y - low.Y);
}

bool BlockSimplification::IsShared(IntPoint a, IntPoint b) const {
  return (a.X == b.X && (a.X == lower.X || a.X == upper.X)) || (a.Y == b.Y && (a.Y == lower.Y || a.Y == upper.Y));
}

void BlockSimplification::FindEdges(const Outline& outline, std::vector<Outline>& runs) const {
  const std::size_t count = outline.size();
  // A run that goes on past the first point must not be torn there: begin behind a shared side.
  std::size_t start = 0;
  while (start < count && !IsShared(outline[(start + count - 1) % count], outline[start])) ++start;
  start %= count;
  Outline run{outline[start]};
  const auto close = [&] {
    if (run.size() > 1) runs.push_back(run);
    run.clear();
  };
  for (std::size_t i = 1; i <= count; ++i) {
    const IntPoint point = outline[(start + i) % count];
    if (IsShared(outline[(start + i - 1) % count], point)) close();
    run.push_back(point);
  }
  close();
}

void Triangulate::Execute(const Outline& outline, std::vector<std::uint32_t>& triangles) {
  const auto count = static_cast<std::uint32_t>(outline.size());
  if (count < 3) return;
  std::vector<std::uint32_t> next(count);  // the corner that follows each one, of those that are left
  for (std::uint32_t i = 0; i < count; ++i) next[i] = (i + 1) % count;
  const auto isEar = [&](std::uint32_t a, std::uint32_t b, std::uint32_t c) {
    if (Cross(outline[a], outline[b], outline[c]) < 0) return false;
    for (std::uint32_t i = next[c]; i != a; i = next[i]) {
      if (LiesStrictlyInside(outline[i], outline[a], outline[b], outline[c])) return false;
    }
    return true;
  };
  std::uint32_t remaining = count;
  for (std::uint32_t a = 0, tries = 3 * count + 1; tries > 0; --tries) {
    const std::uint32_t b = next[a], c = next[b];
    if (!isEar(a, b, c)) {
      a = b;
      continue;
    }
    triangles.insert(triangles.end(), {c, b, a});
    if (--remaining < 3) return;
    next[a] = c;
  }
}
