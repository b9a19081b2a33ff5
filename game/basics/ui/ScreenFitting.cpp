#include "game/basics/ui/ScreenFitting.h"

#include "game/basics/services/BannerHeight.h"

void BannerFitterLoader::OnWake() {
  Rect& rect = *Object().Get<Rect>();
  rect.SetOffsets({rect.LowerLeftOffset().x, BannerHeightOf(device_, offsetFromBanner) / ui_.Scale()},
                  rect.UpperRightOffset());
}
