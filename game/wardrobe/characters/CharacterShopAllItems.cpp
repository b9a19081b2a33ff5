#include "game/wardrobe/characters/CharacterShopAllItems.h"

#include <algorithm>

#include "engine/base/EnumNames.h"
#include "game/basics/core/Figures.h"
#include "game/basics/core/JsonFiles.h"

namespace {

class CharacterShopAllItemsImpl final : public CharacterShopAllItems, public FigureSource {
 public:
  CharacterShopAllItemsImpl(SavedData& saved, CrashReporter& reporter)
      : file_(saved, reporter, "CharacterShopData", "CharacterShopData.json") {
    const std::size_t known = file_.TryLoadData() ? file_.Data.CharacterShopItems.size() : 0;
    MigrateCharacterShopItems(file_.Data);
    if (known != file_.Data.CharacterShopItems.size()) file_.Save();
  }

  std::vector<CharacterShopItemData*> AllItems(CharacterShopPanelMode mode) override {
    std::vector<CharacterShopItemData*> found;
    for (CharacterShopItemData& item : file_.Data.CharacterShopItems) {
      if (item.type == EnumName(mode)) found.push_back(&item);
    }
    std::ranges::sort(found, {}, &CharacterShopItemData::id);
    // Of what a later version has added there are no models here.
    const auto known = std::ranges::find(CharacterShopCollections, mode, &CharacterShopCollection::mode);
    found.resize(std::min(found.size(), static_cast<std::size_t>(known->count)));
    return found;
  }

  const ::CharacterModelData& CharacterModelData() const override { return file_.Data.CharacterModelData; }
  void SetActiveSkin(CharacterShopPanelMode mode, const std::string& id) override {
    file_.Data.CharacterModelData.SetActiveSkin(mode, id);
    OnWornChanged.Raise();
  }
  void SetLookedAt(const std::string& vipId) override { file_.Data.CharacterModelData.previousVip = vipId; }
  void Save() override { file_.Save(); }

  std::optional<double> Figure(std::string_view name) const override {
    const ::CharacterModelData& worn = file_.Data.CharacterModelData;
    if (name == "character.owned") {
      return static_cast<double>(
          std::ranges::count_if(file_.Data.CharacterShopItems, &CharacterShopItemData::available));
    }
    if (name == "character.outfit") return worn.vip ? std::stod(worn.activeVip.substr(3)) : 0;
    return std::nullopt;
  }

 private:
  DataToJsonSaverLoader<CharacterShopItemsDataJsonHolder> file_;
};

}  // namespace

void BindCharacterShopAllItems(Container& container) {
  container.Single<CharacterShopAllItemsImpl>().As<CharacterShopAllItems, FigureSource>();
}
