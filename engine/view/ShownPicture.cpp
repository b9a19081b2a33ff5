#include "engine/view/ShownPicture.h"

namespace {

constexpr int GlassPictures = 6;  // 0.1 s

/// The view that blurs all before it; 0: there is none.
std::size_t FindGlass(const Picture& picture) {
  for (std::size_t i = picture.views.size(); i-- > 1;) {
    const View& view = picture.views[i];
    if (!view.meshes.empty()) return 0;  // its shadows and places would have to be compared as well
    if (view.blurBehind > 0) return view.blurBehind >= 1 ? i : 0;
  }
  return 0;
}

bool FrontsLookAlike(const Picture& a, const Picture& b, std::size_t front) {
  if (a.views.size() != b.views.size()) return false;
  for (std::size_t i = front; i < a.views.size(); ++i) {
    if (a.views[i] != b.views[i]) return false;
    for (const SurfaceBatch& batch : a.views[i].surfaces) {
      for (std::size_t k = batch.firstIndex; k < std::size_t{batch.firstIndex} + batch.indexCount; ++k) {
        if (a.surfaceVertices[a.surfaceIndices[k]] != b.surfaceVertices[b.surfaceIndices[k]]) return false;
      }
    }
  }
  return true;
}

}  // namespace

ShownPicture::Need ShownPicture::Take(const Picture& picture) {
  const std::size_t glass = FindGlass(picture);
  const bool keepsGlass = glass > 0 && glass == glass_ && ++glassAge_ < GlassPictures;
  const bool isSame = keepsGlass ? FrontsLookAlike(picture, last_, glass) : !glassIsOld_ && picture.LooksLike(last_);
  if (isCurrent_ && isSame) return Need::Nothing;
  if (!keepsGlass) glassAge_ = 0;
  glassIsOld_ = keepsGlass;
  glass_ = glass;
  last_ = picture;
  isCurrent_ = true;
  return keepsGlass ? Need::Front : Need::All;
}
