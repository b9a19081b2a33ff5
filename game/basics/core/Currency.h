#pragma once

/// What players pay with: the wallet's three, and what somebody else pays for.
enum class Currency { Coins, Gems, Tickets, Ad, Money, Nothing };
