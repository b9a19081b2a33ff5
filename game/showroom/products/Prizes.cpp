#include "game/showroom/products/Prizes.h"

#include <algorithm>

#include "engine/scene/ObjectTweens.h"
#include "game/basics/localization/Texts.h"
#include "game/level/ground/CarLook.h"
#include "game/showroom/kit/DiamondFlight.h"
#include "game/showroom/products/MeshCombiner.h"
#include "game/wardrobe/characters/CharacterLook.h"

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
    audio_->PlayOneShot(ClipName::OneCrystalCounting, 1);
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
  }
}

void PrizeView::Show(const Prize& prize) {
  if (prize.product) CreateModel(content_, *prize.product, *model);
  model->Object().SetActive(prize.product);
  gem->SetActive(!prize.product);
  reward->SetText(std::to_string(prize.gems));
}

// ---- prizes

Prize Prizes::Choose(const PrizeSettings& settings) const {
  for (const int id : settings.specifiedProductId) {
    const Product* product = products_.Find(id);
    if (product && !products_.IsBought(*product)) return {product};
  }
  for (const Product& product : products_.Products()) {
    const bool isMeant = std::ranges::count(settings.specifiedGroupId, product.groupId) > 0;
    if (isMeant && !products_.IsBought(product)) return {&product};
  }
  return {.gems = settings.rewardForDefaultPrize};
}

void Prizes::Pay(const Prize& prize) {
  if (prize.product) {
    products_.SetBought(*prize.product);
    products_.SetActive(*prize.product);
  } else {
    properties_.Amount.Set(properties_.Amount() + prize.gems);
  }
  saved_.SaveSoon();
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
