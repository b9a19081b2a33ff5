#include "game/wardrobe/garage/GarageController.h"

#include "engine/content/Content.h"
#include "game/basics/core/Figures.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/basics/localization/Texts.h"
#include "game/basics/services/PelloramAnalytics.h"
#include "game/basics/sounds/AudioHandler.h"
#include "game/level/vehicle/CarDetailer.h"
#include "game/wardrobe/carshop/CarShopProductController.h"
#include "game/wardrobe/garage/GarageCar.h"
#include "game/wardrobe/garage/GarageDatabase.h"
#include "game/wardrobe/garage/GarageSettings.h"

namespace {

class GarageControllerImpl final : public GarageController, public FigureSource {
 public:
  GarageControllerImpl(GarageDatabase& database, GarageSettings& settings, CarPartSettings& parts,
                       GarageCarController& car, Content& content, ILocalizedGame& texts, AudioHandler& audio,
                       PelloramAnalytics& analytics)
      : database_(database),
        settings_(settings),
        parts_(parts),
        car_(car),
        content_(content),
        texts_(texts),
        audio_(audio),
        analytics_(analytics) {}

  void Hide() override {
    for (const Cell& cell : std::exchange(cells_, {})) {
      if (cell.view) cell.view->Object().Destroy();
    }
    subscriptions_.Clear();
  }

  void FillRow(CarPartType type, CarPartCostType costType, SceneObject& row) override {
    if (std::ranges::any_of(cells_, [&](const Cell& cell) { return cell.type == type && cell.costType == costType; })) {
      return;
    }
    if (cells_.empty()) {  // what is paid may come late, and isn't sold a second time
      subscriptions_.On(database_.OnAcquired, [this](CarPartType acquired, int) { Refresh(acquired); });
    }
    AddCell(type, costType, std::nullopt, row);
    const auto& looks = parts_.Parts(type);
    for (int i = 0; i < static_cast<int>(looks.size()); ++i) {
      if (database_.GetCost(type, i) == costType) AddCell(type, costType, i, row);
    }
    Refresh(type);
  }

  void ResetParts() override {
    for (const CarPartType type : {CarPartType::Arch, CarPartType::Pipe}) Try(type, Worn(type), false);
  }

  std::optional<CarPartCostType> SelectedCost(CarPartType type) const override {
    const std::optional<int> worn = Worn(type);
    return worn ? std::optional(database_.GetCost(type, *worn)) : std::nullopt;
  }
  Rect* SelectedCell(CarPartType type) const override {
    for (const Cell& cell : cells_) {
      if (cell.type == type && cell.index && cell.index == Worn(type)) return cell.view->Object().Get<Rect>();
    }
    return nullptr;
  }

  std::optional<double> Figure(std::string_view name) const override {
    if (name == "garage.partCells") return static_cast<double>(cells_.size());
    return std::nullopt;
  }

 private:
  struct Cell {
    CarPartType type;
    CarPartCostType costType;
    std::optional<int> index;  // nothing: to wear none
    Ref<CarShopProductController> view;
  };

  /// Bought and chosen, whatever else is on trial.
  std::optional<int> Worn(CarPartType type) const { return database_.Data().Category(type).Selected(); }
  std::optional<int>& Tried(CarPartType type) { return tried_[static_cast<std::size_t>(type)]; }

  void AddCell(CarPartType type, CarPartCostType costType, std::optional<int> index, SceneObject& row) {
    auto& view = *content_.Create({"garage/cell"}, row).Get<CarShopProductController>();
    view.Object().SetName(index ? fmt::format("{}{}", EnumName(type), *index) : "Nothing");
    view.costType = costType;
    SceneObjectExtensions::RequireChildAndComponent<Label>(&view.selectButton->Object(), "Text")
        .SetText(texts_.Select());
    if (index) {
      settings_.Aim(*view.view, type);
      view.model->SetPart(type, index);
    } else {
      view.view->Object().Destroy();
      content_.Create({"garage/nothing"}, view.tile->Object());
    }
    subscriptions_.On(view.OnTryClickedEvent, [this, type, index] {
      if (Tried(type) != index) Try(type, index, true);
      audio_.Clicked();
    });
    subscriptions_.On(view.OnSelectClickedEvent, [this, type, index] {
      Wear(type, index);
      audio_.Clicked();
    });
    cells_.push_back({type, costType, index, view});
  }

  /// Looks and prices of all cells of a type.
  void Refresh(CarPartType type) {
    const std::optional<int> worn = Worn(type);
    for (const Cell& cell : cells_) {
      if (cell.type != type) continue;
      const bool isOwned = !cell.index || database_.Data().Category(type).At(*cell.index).isAvailable;
      cell.view->SetState(cell.index == worn ? ProductState::Active
                          : isOwned          ? ProductState::Bought
                                             : ProductState::ForSale);
      cell.view->Select(cell.index == Tried(type));
      if (isOwned || cell.costType == CarPartCostType::Exclusive) continue;
      const bool isVip = cell.costType == CarPartCostType::Vip;
      cell.view->buyButton->Sell(isVip ? Price::Money(IAPProduct::CarPart, IAPProductCartType::Garage)
                                       : Price::Gems(database_.CostPartForGems(type)),
                                 {{GoodOf(type, *cell.index)}, [this, type, index = *cell.index, isVip] {
                                    ShowBought(type, index, isVip ? "IAP" : "gems");
                                  }});
    }
  }

  void Try(CarPartType type, std::optional<int> index, bool scale) {
    Tried(type) = index;
    car_.ShowPart(type, index, scale);
    Refresh(type);
  }

  void Wear(CarPartType type, std::optional<int> index) {
    GarageCategoryData& category = database_.Data().Category(type);
    category.isSelected = index.has_value();
    category.selectedIndex = index.value_or(0);
    database_.Save();
    Try(type, index, true);
  }

  /// The garage may have closed since.
  void ShowBought(CarPartType type, int index, std::string_view payment) {
    audio_.BuyCarParts();
    analytics_.Log(GameEvents::CarPartReceived, "garage", type == CarPartType::Arch ? "arch" : "pipe", payment);
    Try(type, index, true);
    car_.BuyAnimation();
    for (const Cell& cell : cells_) {
      if (cell.type == type && cell.index == index) cell.view->BuyAnimation();
    }
  }

  GarageDatabase& database_;
  GarageSettings& settings_;
  CarPartSettings& parts_;
  GarageCarController& car_;
  Content& content_;
  ILocalizedGame& texts_;
  AudioHandler& audio_;
  PelloramAnalytics& analytics_;
  std::vector<Cell> cells_;      // while the garage is open
  std::optional<int> tried_[2];  // on the turntable, by type
  Subscriptions subscriptions_;
};

}  // namespace

void BindGarageController(Container& container) {
  container.Single<GarageControllerImpl>().As<GarageController, FigureSource>();
}
