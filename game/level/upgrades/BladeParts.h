#pragma once

/// What the blade's levels change: every other one a part of it, in turn.
enum class BladePart { Form, Steel, Width };

struct BladePartLevel {
  int level = 0;
  BladePart part = BladePart::Form;
};
/// The first one above a level.
constexpr BladePartLevel NextBladePart(int level) {
  const int turn = level / 2;
  return {2 * turn + 2, static_cast<BladePart>(turn % 3)};
}
