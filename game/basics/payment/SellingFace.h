#pragma once
#include "engine/ui/Graphics.h"

/// The panel of a button that sells something: as its template has it while the price can be paid, else grey.
class SellingFace {
 public:
  void Show(Panel& panel, bool canPay) {
    if (style_.empty()) style_ = panel.style;
    panel.SetStyle(canPay ? style_ : style_.ends_with("Large") ? "disabledLarge" : "disabled");
  }

 private:
  std::string style_;
};
