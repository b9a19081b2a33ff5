#include "game/level/decoration/PlaceSeasons.h"

#include "engine/content/Content.h"
#include "engine/view/MeshRenderer.h"
#include "game/level/decoration/DecorationGround.h"
#include "game/level/decoration/DecorationResources.h"

namespace {

/// A group of colours in palette.json.
struct Season {
  std::string name;
};

}  // namespace

template <>
struct FieldTypeOf<Season> {
  static constexpr FieldType Make() {
    return {"a season",
            [](void* field, std::string_view text, FieldContext& context) {
              const std::string name(text);
              Colour colour;
              if (!context.FindColour(name + ".grass", colour) || !context.FindColour(name + ".grassLight", colour))
                context.Fault(fmt::format("palette.json has no season {} with grass and grassLight", name));
              static_cast<Season*>(field)->name = name;
              return true;
            },
            nullptr, &detail::Copy<Season>};
  }
};

namespace {

struct SeasonsOfPlace {
  PlaceNumber place;
  std::vector<Season> seasons;  // for the second time, the third ... and from the first one on again
  FIELDS(place, seasons)
  RULES(!seasons.empty())
};
struct SeasonSettings {
  std::vector<SeasonsOfPlace> places;
  FIELDS(places)
};

class PlaceSeasonsImpl final : public PlaceSeasons {
 public:
  PlaceSeasonsImpl(Content& content, DecorationLevelMatch& places) : content_(content), places_(places) {
    for (SeasonsOfPlace& row : content.Settings<SeasonSettings>("seasons").places)
      seasons_[row.place.value] = std::move(row.seasons);
  }

  void Dress(SceneObject& root, int levelIndex) const override {
    const std::string season = SeasonOf(levelIndex);
    if (season.empty()) return;
    for (MeshRenderer* shown : root.GetAllInChildren<MeshRenderer>(true)) {
      const std::string model = season + "/" + shown->mesh.name;
      if (content_.HasFile("models", model, ".mesh")) shown->SetModel({model});
    }
    for (DecorationGround* ground : root.GetAllInChildren<DecorationGround>(true)) {
      ground->colour = content_.FindColour(season + ".grass");
      ground->tiles = content_.FindColour(season + ".grassLight");
    }
  }

 private:
  std::string SeasonOf(int levelIndex) const {
    const int place = places_.PlaceOn(levelIndex);
    const auto seasons = seasons_.find(place);
    if (seasons == seasons_.end()) return {};
    std::size_t earlier = 0;
    for (int level = 0; level < levelIndex; ++level) earlier += places_.PlaceOn(level) == place;
    return earlier == 0 ? "" : seasons->second[(earlier - 1) % seasons->second.size()].name;
  }

  Content& content_;
  DecorationLevelMatch& places_;
  std::unordered_map<int, std::vector<Season>> seasons_;
};

}  // namespace

void BindPlaceSeasons(Container& container) {
  container.Single<PlaceSeasonsImpl>().As<PlaceSeasons>();
}
