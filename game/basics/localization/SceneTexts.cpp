#include "game/basics/localization/SceneTexts.h"

#include "engine/ui/Canvas.h"
#include "game/basics/core/SceneObjectExtensions.h"
#include "game/basics/localization/Texts.h"

namespace {

struct LabelPlace {
  int index = 0;
  TextKey key;
  FIELDS(index, key)
  RULES(index < 1000)  // the list is as long as its highest index
};

class InLevelLocalizationImpl final : public Initializable {
 public:
  InLevelLocalizationImpl(InLevelLocalizationReferenceHolder& titles, ILocalizedGame& texts)
      : titles_(titles), texts_(texts) {}
  void Initialize() override {
    titles_.mapTitle->SetText(texts_.MapTitle());
    titles_.missionTitle->SetText(texts_.Missions());
    titles_.sellTitle->SetText(texts_.Sell());
    titles_.upgradeTitle->SetText(texts_.Upgrade());
    titles_.shopTitle->SetText(texts_.Shop());
    titles_.garageTitle->SetText(texts_.Garage());
    titles_.gasTitle->SetText(texts_.Gas());
  }

 private:
  InLevelLocalizationReferenceHolder& titles_;
  ILocalizedGame& texts_;
};

}  // namespace

bool FieldTypeOf<TextKey>::Parse(std::string_view text, TextKey& key) {
  key.name = text;
  return ILocalizedGame::HasText(text);
}

void SceneText::OnWake() {
  Label& label = SceneObjectExtensions::RequireComponent<Label>(&Object());
  if (label.Text().empty()) label.SetText(*texts_->Find(key.name));
}

void SimpleLocalization::Initialize() {
  std::vector<SceneText*> waiting = Object().GetAllInChildren<SceneText>(true);
  allTextComponents.clear();
  for (const LabelPlace& place : content_.Table<LabelPlace>("labels/" + table.name)) {
    const auto index = static_cast<std::size_t>(place.index);
    if (allTextComponents.size() <= index) allTextComponents.resize(index + 1);
    const auto found = std::find_if(waiting.begin(), waiting.end(),
                                    [&](const SceneText* text) { return text->key.name == place.key.name; });
    if (found == waiting.end()) continue;
    allTextComponents[index] = SceneObjectExtensions::RequireComponent<Label>(&(*found)->Object());
    allTextComponents[index]->SetText(*texts_->Find(place.key.name));
    waiting.erase(found);
  }
  for (const SceneText* text : waiting) {  // labels beyond the list
    SceneObjectExtensions::RequireComponent<Label>(&text->Object()).SetText(*texts_->Find(text->key.name));
  }
}

void SimpleLocalization::OnStart() {
  if (!waitsForInstaller) Initialize();
  if (packageTexts_->Fonts() != "Default") return;
  for (const auto& label : allTextComponents) {
    if (label) label->UseFallbackFont();
  }
}

void FillCanvasTexts(Scene& scene) {
  const Canvas* canvas = scene.FindFirst<Canvas>(true);
  SceneObjectExtensions::RequireComponent<SimpleLocalization>(canvas ? &canvas->Object() : nullptr).Initialize();
}

void BindInLevelLocalization(Container& container, Scene& scene) {
  BindFromScene<InLevelLocalizationReferenceHolder>(container, scene);
  container.Single<InLevelLocalizationImpl>();
}
