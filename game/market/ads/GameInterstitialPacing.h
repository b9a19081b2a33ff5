#pragma once
#include "engine/compose/Container.h"

/// Announces the interstitials that are due while the player is out on the level and no screen is open. One more comes
/// once the first part of a place stands.
void BindGameInterstitialPacing(Container& container);
