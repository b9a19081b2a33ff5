#pragma once
#include "engine/ui/Graphics.h"
#include "engine/ui/ModelView.h"
#include "game/basics/core/SavedData.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/showroom/kit/ScreenProperties.h"
#include "game/showroom/products/Catalogue.h"

namespace Kit {

/// Shows the gems of the kit, which have nothing to do with the game's wallet. What the player has changes at once; the
/// number follows when the owner lets it.
class DynamicChangeableNumber final : public Component {
 public:
  DynamicChangeableNumber(Tweens& tweens, Lazy<AudioHandler> audio) : tweens_(tweens), audio_(audio) {}

  Ref<Label> text;
  Ref<Rect> icon;  // what is won flies into it
  FIELDS(text, icon)

  /// Counts on by `delta` in so many seconds, after a start. One that still counts is there at once.
  void SetDeltaNumber(float startSeconds, float seconds, int delta);
  void SetNumber(int value);

 private:
  Routine Count(float startSeconds, float seconds, int delta);
  void Show(int number) const { text->SetText(std::to_string(number)); }
  Tweens& tweens_;
  Lazy<AudioHandler> audio_;
  TweenId punch_;
  int amount_ = 0;  // after the last count
  int delta_ = 0;   // of the running one
  RoutineId counting_;
};

/// Dresses a new model as a product, in the middle of a view that fits any.
void CreateModel(Content& content, const Product& product, ModelView& view);

/// Something to win: a product of the catalogue, or gems.
struct Prize {
  const Product* product = nullptr;
  int gems = 0;
  explicit operator bool() const { return product || gems > 0; }
};

/// Shows a prize: its model, or a gem with the number below.
class PrizeView final : public Component {
 public:
  explicit PrizeView(Content& content) : content_(content) {}
  Ref<ModelView> model;
  Ref<SceneObject> gem;
  Ref<Label> reward;
  FIELDS(model, gem, reward)
  void Show(const Prize& prize);

 private:
  Content& content_;
};

/// What a screen offers before gems: the first of these products that the player lacks, then one of these groups.
struct PrizeSettings {
  std::vector<int> specifiedProductId;
  std::vector<std::string> specifiedGroupId;
  int rewardForDefaultPrize = 100;  // gems
  FIELDS(specifiedProductId, specifiedGroupId, rewardForDefaultPrize)
  RULES(rewardForDefaultPrize > 0)
};

/// Chooses prizes and pays them.
class Prizes {
 public:
  Prizes(ProductsContainer& products, ScreenProperties& properties, SavedData& saved, DynamicChangeableNumber& counter)
      : products_(products), properties_(properties), saved_(saved), counter_(counter) {
    counter_.SetNumber(properties_.Amount());
  }
  Prizes(const Prizes&) = delete;

  Prize Choose(const PrizeSettings& settings) const;
  /// The player has it from now on, whatever becomes of the show.
  void Pay(const Prize& prize);
  Prize PayOne(const PrizeSettings& settings) {
    const Prize prize = Choose(settings);
    Pay(prize);
    return prize;
  }
  /// Gems that another screen has paid are still to fly.
  void Await(int gems) { counter_.SetNumber(properties_.Amount() - gems); }
  /// Gems fly to their counter, and it counts on.
  void Celebrate(const Prize& prize, SceneObject& from);

 private:
  ProductsContainer& products_;
  ScreenProperties& properties_;
  SavedData& saved_;
  DynamicChangeableNumber& counter_;
};

/// The catalogue and all that pays: for screens whose template has a `kit/gemCounter`.
void InstallPrizes(Container& container, SceneObject& screen);

}  // namespace Kit
