#pragma once
#include <vector>

#include "engine/base/Tween.h"
#include "engine/content/Fields.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "engine/ui/Layouts.h"
#include "game/journey/rewards/DailyBonusReward.h"

/// One day of the week.
class DailyBonusDayPanel final : public Component {
 public:
  explicit DailyBonusDayPanel(Tweens& tweens) : tweens_(tweens) {}

  Ref<SceneObject> selectDay, passedImage;
  Ref<Label> titleText;
  Ref<ListLayout> rewardSpawnPoint;
  FIELDS(selectDay, passedImage, titleText, rewardSpawnPoint)

  void SetTitle(std::string title) { titleText->SetText(std::move(title)); }
  void SpawnPrize(DailyBonusReward& reward);
  /// Today's day shines, and stands over its neighbours.
  void SetSelect(bool isToday);
  /// It breathes until it is taken.
  void SetSelectAnimation(bool runs);
  /// Fades what it gave and ticks it off.
  void SetPassed();

 private:
  Tweens& tweens_;
  TweenId breath_;
};

/// A gift on the bar.
class DailyBonusProgressPrizePoint final : public Component {
 public:
  Ref<Image> image;
  Ref<SceneObject> passedImage;
  Ref<Label> text;
  FIELDS(image, passedImage, text)
};

/// Thirty days in a row, with four gifts.
class DailyBonusMainProgressPanel final : public Component {
 public:
  explicit DailyBonusMainProgressPanel(Tweens& tweens) : tweens_(tweens) {}

  Ref<Rect> fill;  // as it is when the bar is full
  std::vector<Ref<DailyBonusProgressPrizePoint>> prizePoints;
  FIELDS(fill, prizePoints)

  /// From 0 to 1.
  void SetProgress(float progress);
  Routine SetProgress(float progress, float oldProgress);
  void SetDay(int gift, int day);
  void SetCompleted(int gift, bool isCompleted);
  /// Its tick pops up; the gift is still closed.
  Routine SetCompletedWait(int gift);

 private:
  DailyBonusProgressPrizePoint& Point(int gift) const { return *prizePoints.at(static_cast<std::size_t>(gift)); }

  Tweens& tweens_;
  float fullLength_ = 0;
};

/// How the gifts look: closed or open, on the bar or as a model.
struct GiftLook {
  static std::string Sprite(int gift, bool isOpen) {
    return "dailyBonus/gift-" + std::to_string(gift + 1) + (isOpen ? "-open" : "");
  }
  static ModelName Model(int gift) { return {"dailyBonus/gift" + std::to_string(gift + 1)}; }
};
