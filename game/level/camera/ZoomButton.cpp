#include "game/level/camera/ZoomButton.h"

#include "game/basics/sounds/AudioHandler.h"
#include "game/basics/ui/GameScreen.h"
#include "game/level/camera/CameraFollow.h"

namespace {

class ZoomButton final : public Initializable {
 public:
  ZoomButton(CustomGameScreenReferenceHolder& screen, CameraFollow& camera, AudioHandler& audio)
      : screen_(screen), camera_(camera), audio_(audio) {}

  void Initialize() override {
    SceneObject& zoom = screen_.zoomButton->Object();
    zoom.SetActive(!camera_.PlayerIsBase());
    subscriptions_.On(camera_.OnPlayerIsBase, [&zoom] { zoom.SetActive(false); });
    subscriptions_.On(camera_.OnPlayerIsPlaying, [&zoom] {
      zoom.SetLocalScale(glm::vec3(1));
      zoom.SetActive(true);
    });
    subscriptions_.On(screen_.zoomButton->OnClick, [this] {
      audio_.Clicked();
      camera_.CycleCameraForward();
    });
  }

 private:
  CustomGameScreenReferenceHolder& screen_;
  CameraFollow& camera_;
  AudioHandler& audio_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindZoomButton(Container& container) {
  container.Single<ZoomButton>();
}
