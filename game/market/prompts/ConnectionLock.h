#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"

class ConnectionLockScreenReferenceHolder final : public Component {
 public:
  Ref<Button> reconnectButton;
  Ref<Label> tryReconnectText;  // gets a dot for each look
  FIELDS(reconnectButton, tryReconnectText)
};

/// Stops the game while the device is offline, where remote values say so and the player has not paid to be left alone.
void BindConnectionLock(Container& container);
