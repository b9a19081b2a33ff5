#include "game/journey/map/MapChangerStart.h"

#include "game/basics/ui/SubContainer.h"
#include "game/journey/map/MapBlind.h"
#include "game/journey/map/MapController.h"
#include "game/journey/map/MapMiniatures.h"
#include "game/journey/map/MapParts.h"
#include "game/journey/map/MapPlayerModelView.h"
#include "game/journey/map/MapScene.h"

namespace {

/// The scene controller shows the map when it starts: whoever takes part in that stands before it.
void InstallMap(Container& container, SceneObject& root) {
  BindFromObject<MapReferenceHolder>(container, root);
  BindFromObject<MapControlPanelComponent>(container, root);
  BindFromObject<MapBlindReferenceHolderComponent>(container, root);
  container.Single<MapAudioHandler>();
  BindMapPlayerModelView(container);
  BindMapController(container);
  BindMapPartFactory(container);
  BindMapControl(container);
  BindMapScroll(container);
  BindMapBlindView(container);
  BindMapScreenBlindController(container);
  BindMapPartController(container);
  BindMapTravelController(container);
  BindMapPlayerPathController(container);
  BindMapCameraController(container);
  BindMapSceneController(container);
  BindMapScriptController(container);
  BindMapMiniatures(container);
}

class MapChangerStartImpl final : public MapChangerStart {
 public:
  MapChangerStartImpl(Content& content, Scene& scene) : content_(content), scene_(scene) {}

  MapSceneController& GetMapSceneController() override { return map_.Get<MapSceneController>(); }
  MapTravelController& GetMapTravelController() override { return map_.Get<MapTravelController>(); }

  void Show() override {
    if (!place_) place_ = Ref<SceneObject>(scene_.Create("MapPlace"));
    map_ = SubContainer::Create(content_, {"map/map"}, *place_, InstallMap);
  }
  void Hide() override { map_.Destroy(); }

 private:
  Content& content_;
  Scene& scene_;
  Ref<SceneObject> place_;
  SubContainer map_;
};

}  // namespace

void BindMapChangerStart(Container& container) {
  container.Single<MapChangerStartImpl>().As<MapChangerStart>();
}
