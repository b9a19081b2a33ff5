#pragma once
#include "robot/FieldHand.h"

/// Plays as somebody who has never seen the game, and knows nothing but what the screen shows: goes to the cubes until
/// a line on the ground leads elsewhere, touches what the hand touches, and closes what can be closed.
class Newcomer {
 public:
  explicit Newcomer(Play& play) : play_(play), hand_(play) { play.SetSteersByTouch(true); }
  /// Minutes of game time.
  void PlayUntil(const std::function<bool()>& holds, double minutes, const std::string& what);

 private:
  bool TouchLikeTheHand();
  bool CloseScreen();
  bool FollowLine();
  void Arrive(glm::vec2 place);

  Play& play_;
  FieldHand hand_;
};
