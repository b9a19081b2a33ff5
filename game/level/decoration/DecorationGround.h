#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"

/// The ground of a place: two colours in turn, like a chessboard.
class DecorationGround final : public Component {
 public:
  Colour colour, tiles;
  FIELDS(colour, tiles)
};

/// Lays the place's ground over that of the level, tile by tile from the middle outwards.
class DecorationLawn {
 public:
  virtual ~DecorationLawn() = default;
  virtual void Grow() = 0;
  /// At once.
  virtual void Show() = 0;
};
void BindDecorationLawn(Container& container);
