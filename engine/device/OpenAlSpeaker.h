#pragma once
#include <memory>

#include "engine/audio/Speaker.h"

/// The machine's own. A machine without one gets a Speaker that nobody hears.
std::unique_ptr<Speaker> MakeOpenAlSpeaker();
/// While the application is in the background, nothing of it is heard, whatever plays or is held.
void HoldSoundDevice(bool held);
