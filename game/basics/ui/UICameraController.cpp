#include "game/basics/ui/UICameraController.h"

#include "engine/view/Camera.h"

namespace {

class UICameraControllerImpl final : public UICameraController {
 public:
  explicit UICameraControllerImpl(Camera& mainCamera) : mainCamera_(mainCamera) {}

  void SetModeScreenSpaceCamera(bool mainCameraEnabled) override {
    SetMainCameraEnable(mainCameraEnabled);
    OnScreenSpaceCameraModeActivated.Raise();
  }
  void SetDefaultRenderMode() override {
    SetMainCameraEnable(true);
    OnDefaultModeActivated.Raise();
  }
  void SetMainCameraEnable(bool enable) override { mainCamera_.SetEnabled(enable); }

 private:
  Camera& mainCamera_;
};

}  // namespace

void BindUICameraController(Container& container) {
  container.Single<UICameraControllerImpl>().As<UICameraController>();
}
