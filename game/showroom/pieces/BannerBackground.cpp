#include "game/showroom/pieces/BannerBackground.h"

#include "game/basics/services/BannerHeight.h"

void BannerBackground::Show(float bannerHeight, Colour colour) {
  Rect& rect = *Object().Get<Rect>();
  rect.SetSize({rect.size.x, BannerHeightOf(device_, bannerHeight) / ui_.Scale()});
  Object().Get<Shade>()->colour = Object().Get<Shade>()->lower = colour;
  Object().SetActive(true);
}
