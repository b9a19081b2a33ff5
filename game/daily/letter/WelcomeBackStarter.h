#pragma once
#include "engine/compose/Container.h"

/// Lets a letter with presents come to whoever was away for some whole days. The visit counts as made once the
/// presents are given, so that nothing can lose them.
void BindWelcomeBackStarter(Container& container);
