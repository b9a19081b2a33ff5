#pragma once
#include "game/basics/core/Properties.h"

/// What ads have brought so far.
class AdProperties final : public Properties {
 public:
  using Properties::Properties;
  PROPERTY(Amount, AdRevenueAmount, "AdRevenueAmount");
  PROPERTY(Int, InterstitialImpressionCount, "InterstitialImpressionCount");
};
