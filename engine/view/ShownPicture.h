#pragma once
#include "engine/view/Picture.h"

/// What a window shows, so that it draws only what has changed.
///
/// An open screen lies over the rest as over frosted glass. Whether anything moves behind it sixty times a second or
/// ten, nobody sees: what is seen of it is kept meanwhile, and only the front is drawn.
class ShownPicture {
 public:
  enum class Need { Nothing, Front, All };
  /// What has to be drawn so that the window shows this one. It counts as drawn.
  Need Take(const Picture& picture);
  /// The view with which the front begins.
  std::size_t Front() const { return glass_; }

  /// Something is other than before that pictures only name, such as a mesh, or the window has lost what it showed.
  void Outdate() { isCurrent_ = false; }
  void LoseGlass() { glass_ = 0; }

 private:
  Picture last_;
  bool isCurrent_ = false;
  std::size_t glass_ = 0;    // 0: there is none
  int glassAge_ = 0;         // pictures
  bool glassIsOld_ = false;  // `last_` has more behind it than is seen
};
