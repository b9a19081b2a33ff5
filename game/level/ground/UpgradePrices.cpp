#include "game/level/ground/UpgradePrices.h"

#include <cmath>

#include "engine/base/Numbers.h"

namespace {

float Rounded(float value) {
  return static_cast<float>(RoundEven(static_cast<double>(value)));
}
float RoundedWhole(float value) {
  return static_cast<float>(RoundEvenToInt(static_cast<double>(value)));
}

}  // namespace

float UpgradePrice(UpgradeType type, int level) {
  const auto n = static_cast<float>(level);
  switch (type) {
    case UpgradeType::Engine:
      return n * n * n;
    case UpgradeType::Blade:
      return Rounded(std::pow(n * 0.5f * n, 2.5f));
    case UpgradeType::FuelTank:
      return Rounded(n * 0.025f * n * (n * 0.025f * n) + static_cast<float>(2 * level));
    case UpgradeType::Wheels:
      return Rounded(std::pow(n * 0.4f * n, 3.35f));
    case UpgradeType::Trunk:
      return Rounded(std::pow(n * 0.075f * n, 2.7f) + 50);
    case UpgradeType::Exhaust:
      return Rounded(std::pow(n, 2.85f));
    case UpgradeType::MagnetRadius:
      return RoundedWhole(std::pow(n * 0.075f * n, 3.2f)) + 50;
    case UpgradeType::DroneSpeed:
      return RoundedWhole(std::pow(n * 0.3f * n, 3.1f)) + 50;
    case UpgradeType::Transmission:
      return RoundedWhole(std::pow(n + 23, 2.87f));
  }
  return 0;
}
