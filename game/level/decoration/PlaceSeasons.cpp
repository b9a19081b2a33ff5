#include "game/level/decoration/PlaceSeasons.h"

#include "engine/content/Content.h"
#include "engine/view/MeshRenderer.h"
#include "game/level/decoration/DecorationGround.h"
#include "game/level/decoration/DecorationResources.h"

namespace {

struct SeasonsOfPlace {
  int place = 0;
  std::vector<std::string> seasons;  // for the second time, the third ... and from the first one on again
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
    for (SeasonsOfPlace& row : content.Settings<SeasonSettings>("seasons").places) {
      for (const std::string& season : row.seasons) content.FindColour(season + ".grass");  // or it is a fault
      seasons_[row.place] = std::move(row.seasons);
    }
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
    return earlier == 0 ? "" : seasons->second[(earlier - 1) % seasons->second.size()];
  }

  Content& content_;
  DecorationLevelMatch& places_;
  std::unordered_map<int, std::vector<std::string>> seasons_;
};

}  // namespace

void BindPlaceSeasons(Container& container) {
  container.Single<PlaceSeasonsImpl>().As<PlaceSeasons>();
}
