#pragma once
#include "engine/ui/Graphics.h"

/// The look of a button that sells something: as its template has it while the price can be paid, else grey and pale.
class SellingFace {
 public:
  void Show(Panel& panel, bool canPay) {
    if (style_.empty()) style_ = panel.style.name;
    panel.SetStyle(canPay ? style_ : style_.ends_with("Large") ? "disabledLarge" : "disabled");
  }
  static void Show(Image& icon, bool canPay) { icon.SetColour({1, 1, 1, canPay ? 1 : 0.55f}); }
  static void Show(Label& words, bool canPay) { words.SetStyle(canPay ? "button" : "poorButton"); }

 private:
  std::string style_;
};
