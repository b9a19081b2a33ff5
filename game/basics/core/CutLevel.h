#pragma once

/// How hard a cut is for the vehicle. The numbers are those of analytics and of the developer's panel.
enum class CutLevel { Easy, Hard, TooHard, NoFuel };
