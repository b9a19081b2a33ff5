#pragma once
#include "engine/content/Fields.h"
#include "engine/scene/Component.h"

/// On every block, cube and collectable: which of the level's materials it is made of. Its look, its power and its
/// price follow from that.
class CuttableObjectProperties final : public Component {
 public:
  int difficulty = 0;  // the materialIndex, from 0
  FIELDS(difficulty)
};
