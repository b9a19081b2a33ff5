#pragma once
#include <functional>

#include "engine/base/Tween.h"
#include "engine/ui/Graphic.h"

namespace Colors {
/// Texts and images of what can't be pressed now.
inline constexpr Colour Disabled{0.78f, 0.78f, 0.78f, 0.5f};
}  // namespace Colors

namespace ImageExtensions {

/// The image on a button that can or can't be pressed.
void Interactable(Graphic& image, bool on);

/// The image takes the first colour at once, and the other one in `seconds`; then comes the call.
void Fade(Tweens& tweens, Graphic& image, Colour start, Colour end, float seconds, std::function<void()> callback);
void FadeClearToWhite(Tweens& tweens, Graphic& image, float seconds, std::function<void()> callback);

}  // namespace ImageExtensions
