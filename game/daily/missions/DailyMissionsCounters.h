#pragma once
#include "engine/compose/Container.h"

/// Tells the missions what the player does on levels and on the island.
void BindDailyMissionsCounter(Container& container);

/// And what boosters do for the player: how long they help, and infinite fuel, which counts as refuelling.
void BindDailyMissionsBoosterCounter(Container& container);

/// And what is earned, in any scene.
void BindDailyMissionsMoneyCounter(Container& container);
