#include "game/showroom/products/Shop.h"

#include <algorithm>

#include "engine/scene/ObjectTweens.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/showroom/kit/AdButton.h"

namespace Kit {

std::vector<int> DivideIntoShelves(int products) {
  constexpr int first = 9, others = 10;
  std::vector<int> shelves;
  for (int left = products; left > 0; left -= shelves.back()) {
    shelves.push_back(std::min(left, shelves.empty() ? first : others));
  }
  return shelves;
}

namespace {

constexpr const char* Diamonds = "ad_rewarded_get_diamonds";
constexpr std::string_view ClicksKey = "GetDiamondsButton";  // how often gems were taken for an ad
constexpr float DrawRatio = 1.488f;                          // highlights for each candidate

class Shop final : public KitPopup, public Initializable, public Tickable {
 public:
  Shop(ShopReferenceHolder& parts, ShopSettings& settings, ProductsContainer& products, Prizes& prizes,
       ScreenProperties& properties, KeyValueStore& store, DynamicChangeableNumber& counter, Payment& payment,
       Content& content, AudioHandler& audio, Random& random, Tweens& tweens, WaitingView& waiting)
      : KitPopup(parts),
        parts_(parts),
        settings_(settings),
        products_(products),
        prizes_(prizes),
        properties_(properties),
        store_(store),
        counter_(counter),
        payment_(payment),
        content_(content),
        audio_(audio),
        random_(random),
        tweens_(tweens),
        waiting_(waiting) {}

  void Initialize() override {
    for (const CatalogueSettings::Group& group : products_.Groups()) Fill(group.id);
    ShowCells();
    SceneObject& first = *parts_.marks->FirstChild();
    markSize_ = first.Get<Rect>()->size;
    markColour_ = first.Get<Panel>()->colour;
    for (std::size_t i = 1; i < shelves_.size(); ++i) content_.Copy(first, parts_.marks.Get());
    parts_.rewardText->SetText(fmt::format("+{}", settings_.diamondsToGet));
    subscriptions_.On(parts_.getRandomButton->OnClick, [this] { Draw(); });
    getDiamonds_.emplace(
        payment_, audio_, Diamonds, *parts_.getDiamondsButton, [this] { TakeDiamonds(); },
        AdSigns{.ad = parts_.adsOn.Get(), .noAd = parts_.adsOff.Get()});
    ShowShelf(0);
  }
  void Tick() override {
    const int page = std::clamp(parts_.pages->Nearest(), 0, static_cast<int>(shelves_.size()) - 1);
    if (page != shelf_) ShowShelf(page);
  }

 private:
  struct Cell {
    const Product& product;
    ProductCell& parts;
  };
  struct Shelf {
    std::string_view group;
    std::vector<Cell> cells;
  };

  void Fill(std::string_view group) {
    std::vector<const Product*> products;
    for (const Product& product : products_.Products()) {
      if (product.groupId == group) products.push_back(&product);
    }
    auto next = products.begin();
    for (const int count : DivideIntoShelves(static_cast<int>(products.size()))) {
      SceneObject& shelf = content_.Create({count == 10 ? "kit/shelfOfTen" : "kit/shelf"}, *parts_.shelves);
      shelves_.push_back({group, {}});
      for (int i = 0; i < count; ++i) {
        const Product& product = **next++;
        ProductCell& cell = *content_.Create({"kit/product"}, shelf).Get<ProductCell>();
        CreateModel(content_, product, *cell.view);
        shelves_.back().cells.push_back({product, cell});
        subscriptions_.On(cell.button->OnClick, [this, &product, &cell] {
          if (isDrawing_ || !products_.IsBought(product)) return;
          audio_.Clicked();
          products_.SetActive(product);
          ShowCells();
          Greet(cell);
        });
      }
    }
  }

  void ShowCells() const {
    for (const Shelf& shelf : shelves_) {
      for (const Cell& cell : shelf.cells) {
        const bool isOwned = products_.IsBought(cell.product) && &cell.product != drawn_;
        cell.parts.lockedSprite->SetActive(!isOwned);
        cell.parts.model->SetActive(isOwned);
        cell.parts.outline->SetActive(isOwned && products_.IsActive(cell.product));
      }
    }
  }
  /// The player wears it now.
  void Greet(const ProductCell& cell) {
    SceneObject& model = cell.view->Object();
    tweens_.StopAllOf(model);
    tweens_.Start(PunchScale(model, {0.2f, 0.2f, 0}, 0.4f, 2, 1));
  }
  void ShowShelf(int number) {
    shelf_ = number;
    parts_.groupTitle->SetText(products_.GetGroupTitle(Current().group));
    waiting_.StopRoutine(marking_);
    marking_ = waiting_.StartRoutine(GrowMark(number));
    ShowButtons();
  }
  Routine GrowMark(int number) {
    constexpr int steps = 10;
    for (int step = 0; step <= steps; ++step) {
      const float share = static_cast<float>(step) / steps;
      int i = 0;
      for (SceneObject& mark : parts_.marks->Children()) {
        const float grown = i++ == number ? share : 0;
        mark.Get<Rect>()->SetSize(glm::mix(markSize_, parts_.activeMarkSize, grown));
        mark.Get<Panel>()->SetColour(Mix(markColour_, parts_.activeMarkColour, grown));
      }
      co_await PhysicsStep();
    }
  }
  const Shelf& Current() const { return shelves_[static_cast<std::size_t>(shelf_)]; }
  std::vector<const Cell*> LockedCells() const {
    std::vector<const Cell*> locked;
    for (const Cell& cell : Current().cells) {
      if (!products_.IsBought(cell.product)) locked.push_back(&cell);
    }
    return locked;
  }

  void ShowButtons() {
    const int cost = products_.GetCost(Current().group);
    if (!isDrawing_) parts_.costText->SetText(std::to_string(cost));  // it pays what it has said
    const bool canDraw = !isDrawing_ && cost <= properties_.Amount() && !LockedCells().empty();
    parts_.getRandomButton->SetInteractable(canDraw);
    SceneObject& button = parts_.getRandomButton->Object();
    drawFace_.Show(*button.Get<Panel>(), canDraw);
    for (Label* text : button.GetAllInChildren<Label>(true)) drawFace_.Show(*text, canDraw);
    for (Image* icon : button.GetAllInChildren<Image>(true)) drawFace_.Show(*icon, canDraw);
    getDiamonds_->SetLocked(isDrawing_);
  }

  /// Drawn, paid and saved at once; the lights that run over the shelf only show it.
  void Draw() {
    const std::vector<const Cell*> locked = LockedCells();
    const int cost = products_.GetCost(Current().group);
    if (!IsOpen() || isDrawing_ || locked.empty() || cost > properties_.Amount()) return;
    const Cell& won = *locked[static_cast<std::size_t>(random_.Range(0, static_cast<int>(locked.size())))];
    properties_.Amount.Set(properties_.Amount() - cost);
    prizes_.Pay({&won.product});
    drawn_ = &won.product;
    SetDrawing(true);
    waiting_.StartRoutine(ShowDraw(locked, &won, cost));
  }
  Routine ShowDraw(std::vector<const Cell*> locked, const Cell* won, int cost) {
    const int candidates = static_cast<int>(locked.size()) * 2;  // each may come up twice
    const Cell* lit = nullptr;
    for (int left = static_cast<int>(static_cast<float>(candidates) * DrawRatio); left >= 0; --left) {
      co_await Seconds(0.1f);
      if (lit) lit->parts.highlight->SetActive(false);
      const Cell* before = lit;
      while (lit == before && locked.size() > 1) {
        lit = locked[static_cast<std::size_t>(random_.Range(0, static_cast<int>(locked.size())))];
      }
      if (left == 0 || !lit) lit = won;
      lit->parts.highlight->SetActive(true);
      audio_.ToggleClicked();
    }
    co_await Seconds(0.4f);
    lit->parts.highlight->SetActive(false);
    drawn_ = nullptr;
    ShowCells();
    Greet(lit->parts);
    audio_.BuyCarParts();
    counter_.SetDeltaNumber(0, 1, -cost);
    co_await Seconds(1);
    SetDrawing(false);
  }
  void SetDrawing(bool isDrawing) {
    isDrawing_ = isDrawing;
    parts_.view->scrolls = !isDrawing;
    parts_.closeButton->SetInteractable(!isDrawing);
    ShowButtons();
  }

  void TakeDiamonds() {
    store_.SetInt(ClicksKey, store_.GetInt(ClicksKey) + 1);
    const Prize prize{.gems = settings_.diamondsToGet};
    prizes_.Pay(prize);
    prizes_.Celebrate(prize, parts_.getDiamondsButton->Object());
    ShowButtons();
  }

  ShopReferenceHolder& parts_;
  ShopSettings& settings_;
  ProductsContainer& products_;
  Prizes& prizes_;
  ScreenProperties& properties_;
  KeyValueStore& store_;
  DynamicChangeableNumber& counter_;
  Payment& payment_;
  Content& content_;
  AudioHandler& audio_;
  Random& random_;
  Tweens& tweens_;
  WaitingView& waiting_;
  std::optional<AdButton> getDiamonds_;
  SellingFace drawFace_;
  std::vector<Shelf> shelves_;
  int shelf_ = -1;
  const Product* drawn_ = nullptr;  // owned, but not shown yet
  bool isDrawing_ = false;
  glm::vec2 markSize_{0};  // of the shelves that are not shown
  Colour markColour_;
  RoutineId marking_;
  Subscriptions subscriptions_;
};

}  // namespace

void InstallShop(Container& container, SceneObject& screen) {
  InstallPrizes(container, screen);
  BindSettings<ShopSettings>(container, "kitShop");
  BindFromObject<ShopReferenceHolder>(container, screen);
  container.Single<Shop>().As<KitScreen, Screen>();
}

}  // namespace Kit
