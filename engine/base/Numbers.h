#pragma once

/// Rounding as the rules ask for it: to the nearest, halves to the even neighbour.
double RoundEven(double value);
/// The same to `places` decimal places.
double RoundEven(double value, int places);
/// The same for amounts that are kept as whole numbers; values out of range end at its border.
int RoundEvenToInt(double value);
