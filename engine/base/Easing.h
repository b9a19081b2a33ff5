#pragma once

/// How a change over time speeds up and slows down. `OutQuad` is the default everywhere.
enum class Easing {
  // clang-format off
  Linear,
  InSine, OutSine, InOutSine,
  InQuad, OutQuad, InOutQuad,
  InCubic, OutCubic, InOutCubic,
  InQuart, OutQuart, InOutQuart,
  InExpo, OutExpo, InOutExpo,
  InCirc, OutCirc, InOutCirc,
  InBack, OutBack, InOutBack,
  InBounce, OutBounce, InOutBounce,
  // clang-format on
};

/// The eased share of a share from 0 to 1. Back easings leave that range on the way.
float Ease(Easing easing, float share);
