#pragma once
#include <set>
#include <string>

#include "engine/ui/Graphics.h"
#include "robot/Play.h"

/// Why a player can't read a label: too small, or larger than its place. Empty when all is well.
std::string FaultOf(const Label& label, const StyleSheet& styles);

/// Looks over the player's shoulder and prints each text that can't be read: too small, or larger than its place. Each
/// one once, whatever numbers it shows.
class TextWatch {
 public:
  explicit TextWatch(Play& play);
  TextWatch(const TextWatch&) = delete;

 private:
  void Look();

  Play& play_;
  int frames_ = 0;
  std::set<std::string> told_;
  Subscriptions subscriptions_;
};
