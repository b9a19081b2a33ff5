#pragma once
#include <memory>
#include <vector>

#include "engine/compose/Container.h"
#include "game/basics/core/BoosterType.h"
#include "game/journey/rewards/DailyBonusReward.h"
#include "game/level/ground/CarParts.h"

/// Makes rewards.
///
///   reward_ = rewards_.Gems(25);
///   reward_->GetView().Object().SetParent(&*parts_.place, SceneObject::Keep::LocalPose);
///   reward_->Apply();
class DailyBonusRewardFactory {
 public:
  virtual ~DailyBonusRewardFactory() = default;
  using Reward = std::unique_ptr<DailyBonusReward>;
  using Rewards = std::vector<Reward>;

  /// A big tile is 420 units wide, for a screen of its own, and shows the whole amount.
  enum class Tile { Small, Big };
  virtual Reward Gems(int count, Tile tile = Tile::Small) = 0;
  virtual Reward Coins(std::int64_t count, Tile tile = Tile::Small) = 0;
  virtual Reward Tickets(int count) = 0;
  virtual Reward Booster(BoosterType type, int seconds) = 0;
  virtual Reward CarPart(CarPartType type, int index) = 0;
  virtual Reward CarBody(int index) = 0;
  /// `number` says which of the chests it is.
  virtual Reward Chest(int number) = 0;
};
void BindDailyBonusRewardFactory(Container& container);

/// Fills and opens the chests among the rewards.
class DailyBonusRewardApplyChest {
 public:
  virtual ~DailyBonusRewardApplyChest() = default;
  /// What this chest gives now.
  virtual DailyBonusRewardFactory::Rewards Draw(int number) = 0;
  /// The chest flies out of `icon`. Ends when the player has taken what was in it.
  virtual Routine ApplyReward(DailyBonusRewardFactory::Rewards content, Rect& icon) = 0;
};
