#pragma once

/// The worlds beside the levels.
enum class BonusLevelType { BlackHole = 0, Sand = 1, Snow = 2 };
