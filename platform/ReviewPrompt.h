#pragma once
#include "engine/base/Answer.h"
#include "engine/compose/Container.h"

/// The platform's own way to ask for a rating.
class ReviewPrompt {
 public:
  virtual ~ReviewPrompt() = default;
  /// Takes a while; false when it cannot ask.
  virtual Answer<bool> Prepare() = 0;
  virtual void Launch() = 0;
};
/// There is nobody to rate the game for.
void BindReviewPrompt(Container& container);
