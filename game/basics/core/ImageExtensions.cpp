#include "game/basics/core/ImageExtensions.h"

namespace ImageExtensions {

void Interactable(Graphic& image, bool on) {
  image.SetColour(on ? Colour{} : Colors::Disabled);
}

void Fade(Tweens& tweens, Graphic& image, Colour start, Colour end, float seconds, std::function<void()> callback) {
  image.SetColour(start);
  const auto step = [&image, start, end](float share) { image.SetColour(Mix(start, end, share)); };
  tweens.Start(Tween(seconds, step).Of(image).OnComplete(std::move(callback)));
}

void FadeClearToWhite(Tweens& tweens, Graphic& image, float seconds, std::function<void()> callback) {
  Fade(tweens, image, {0, 0, 0, 0}, {1, 1, 1, 1}, seconds, std::move(callback));
}

}  // namespace ImageExtensions
