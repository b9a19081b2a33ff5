#pragma once
#include <set>
#include <string>

#include "robot/Play.h"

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
