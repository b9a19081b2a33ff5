#pragma once
#include "engine/content/Fields.h"
#include "engine/scene/Component.h"
#include "engine/ui/Graphics.h"
#include "engine/ui/Rect.h"

/// Puts its active children one below or beside the other. It moves them only when its list has changed, so they may be
/// tweened in between; switched off, it leaves them alone.
class ListLayout final : public Component {
 public:
  bool vertical = true;
  float spacing = 30;
  glm::vec4 padding{0};  // left, bottom, right, top
  bool fitsSize = true;  // its own rectangle becomes as long as the list
  FIELDS(vertical, spacing, padding, fitsSize)

  /// Places the children now.
  void Arrange();
  void OnEnable() override { known_.clear(); }
  void OnUpdate() override;

 private:
  std::vector<std::pair<std::uint64_t, float>> Now() const;  // children and their lengths
  std::vector<std::pair<std::uint64_t, float>> known_;
};

/// Keeps an icon and the text behind it together in the middle of their button, however long the text is. The icon
/// stands by its middle; without it the text is alone.
class IconAndText final : public Component {
 public:
  Ref<Rect> icon;
  Ref<Label> text;  // its box reaches over the whole button
  float gap = 12;
  FIELDS(icon, text, gap)
  void OnEnable() override { width_ = -1; }
  void OnUpdate() override;

 private:
  float width_ = -1;  // of the text that it was laid out for
};

/// Puts its active children into rows of equal cells, from the upper left; a last row that is not full stands in the
/// middle.
class GridLayout final : public Component {
 public:
  glm::vec2 cell{200, 200};
  glm::vec2 spacing{20, 20};
  int columns = 3;
  bool centresLastRow = true;
  FIELDS(cell, spacing, columns, centresLastRow)
  RULES(columns > 0)

  void Arrange();
  void OnEnable() override { known_ = -1; }
  void OnUpdate() override;

 private:
  int known_ = -1;
};
