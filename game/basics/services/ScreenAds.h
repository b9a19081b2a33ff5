#pragma once
#include <functional>
#include <string>

#include "engine/base/Event.h"

/// The rewarded ad, as the common screens ask for it.
class ScreenAds {
 public:
  virtual ~ScreenAds() = default;
  Event<> OnRewardLoaded;
  virtual bool RewardIsLoaded(const std::string& placement) = 0;
  virtual void ActionAfterReward(const std::string& placement, std::function<void()> action) = 0;
};

/// For screens that are given no ads: one is always loaded, and its reward comes without it.
class SampleScreenAds final : public ScreenAds {
 public:
  bool RewardIsLoaded(const std::string&) override { return true; }
  void ActionAfterReward(const std::string&, std::function<void()> action) override { action(); }
};
