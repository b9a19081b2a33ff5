#pragma once
#include <string>

#include "engine/base/Answer.h"
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Messages that reach the player while the game is closed.
class PushMessaging {
 public:
  virtual ~PushMessaging() = default;
  Event<const std::string&> OnTokenReceived;    // secret
  Event<const std::string&> OnMessageReceived;  // with who has sent it
  virtual Answer<bool> AskPermission() = 0;
  virtual void Start() = 0;
};
/// Nobody sends any: it is never allowed.
void BindPushMessaging(Container& container);
