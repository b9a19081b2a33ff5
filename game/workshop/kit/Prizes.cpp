#include "game/workshop/kit/Prizes.h"

#include <algorithm>

#include "engine/scene/ObjectTweens.h"
#include "game/level/vehicle/CarLook.h"
#include "game/wardrobe/characters/CharacterLook.h"
#include "game/workshop/kit/DiamondFlight.h"
#include "game/workshop/kit/MeshCombiner.h"

namespace Kit {

// ---- the counter

void DynamicChangeableNumber::SetNumber(int value) {
  Object().StopRoutine(counting_);
  delta_ = 0;
  amount_ = value;
  Show(value);
}

void DynamicChangeableNumber::SetDeltaNumber(float startSeconds, float seconds, int delta) {
  Object().StopRoutine(counting_);
  amount_ += std::exchange(delta_, delta);
  counting_ = Object().StartRoutine(Count(startSeconds, seconds, delta));
}

Routine DynamicChangeableNumber::Count(float startSeconds, float seconds, int delta) {
  constexpr float tick = 0.1f;  // seconds
  co_await Seconds(startSeconds);
  const int ticks = static_cast<int>(seconds / tick);
  for (int i = 1; i <= ticks; ++i) {
    Show(amount_ + delta / ticks * i);
    audio_->GemFlying();
    if (!tweens_.IsRunning(punch_)) punch_ = tweens_.Start(PunchScale(icon->Object(), {0.2f, 0.2f, 0}, 0.2f, 1, 1));
    co_await Seconds(tick);
  }
  co_await Seconds(0.2f);
  amount_ += std::exchange(delta_, 0);
  Show(amount_);
}

// ---- views

void CreateModel(Content& content, const Product& product, ModelView& view) {
  for (SceneObject& old : view.Object().Children()) old.Destroy();
  const auto dress = [&] { return content.Create({"vehicle/look"}, view.Object()).Get<CarLook>(); };
  switch (product.look) {
    case Product::Look::Body: {
      CarLook* car = dress();
      car->SetBody(product.number);
      car->SetWheels(1);
      car->Object().Add<MeshCombiner>();
      return;
    }
    case Product::Look::Arch:
      return dress()->SetPart(CarPartType::Arch, product.number);
    case Product::Look::Pipe:
      return dress()->SetPart(CarPartType::Pipe, product.number);
    case Product::Look::Outfit:
      return content.Create({"characters/figure"}, view.Object())
          .Get<CharacterLook>()
          ->WearVip(CharacterItemId(CharacterShopPanelMode::Vip, product.number));
    case Product::Look::Gem:
      content.Create({"kit/gem"}, view.Object());
  }
}

void PrizeView::Show(const Prize& prize) {
  const bool isGems = prize.gems > 0;
  if (!isGems) CreateModel(content_, *prize.product, *model);
  model->Object().SetActive(!isGems);
  gem->SetActive(isGems);
  reward->SetText(std::to_string(prize.gems));
}

// ---- prizes

Prize Prizes::Choose(const PrizeSettings& settings) const {
  const std::vector<Product>& all = products_.Products();
  const auto isFree = [&](const Product& product) {
    return product.groupId != ProductsContainer::Gems && !products_.IsBought(product);
  };
  for (const int id : settings.specifiedProductId) {
    const auto found = std::ranges::find_if(all, [&](const Product& each) { return each.id == id && isFree(each); });
    if (found != all.end()) return {&*found};
  }
  for (const Product& product : all) {
    if (isFree(product) && std::ranges::count(settings.specifiedGroupId, product.groupId) > 0) return {&product};
  }
  return {&products_.GemProduct(), settings.rewardForDefaultPrize};
}

Prize Prizes::Pay(const Prize& prize, int gemsInstead) {
  Prize paid = prize;
  if (paid.gems == 0 && products_.IsBought(*paid.product)) paid = {&products_.GemProduct(), gemsInstead};
  if (paid.gems > 0) {
    properties_.Amount.Set(properties_.Amount() + paid.gems);
  } else {
    products_.SetBought(*paid.product);
    products_.SetActive(*paid.product);
  }
  saved_.SaveSoon();
  return paid;
}

void Prizes::Celebrate(const Prize& prize, SceneObject& from) {
  if (prize.gems == 0) return;
  DiamondFlight::Start(from, *counter_.icon, prize.gems < 310 ? prize.gems / 10 : 30, {});
  counter_.SetDeltaNumber(0.6f, 0.7f, prize.gems);
}

void InstallPrizes(Container& container, SceneObject& screen) {
  BindSettings<CatalogueSettings>(container, "kitCatalogue");
  container.Single<ProductsContainer>();
  BindFromObject<DynamicChangeableNumber>(container, screen);
  container.Single<Prizes>();
}

}  // namespace Kit
