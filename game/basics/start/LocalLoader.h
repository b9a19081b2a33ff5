#pragma once
#include <string>

#include "engine/base/Routine.h"
#include "engine/content/Content.h"
#include "engine/scene/Device.h"
#include "engine/scene/Scenes.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/basics/core/StartOptions.h"
#include "platform/AppServices.h"

/// The first scene. A player passes it without a look; a developer may read there what the device is.
class LocalLoaderCanvasEventsComponent final : public Component {
 public:
  LocalLoaderCanvasEventsComponent(Scenes& scenes, Content& content, StartOptions& start, AppServices& services,
                                   Device& device)
      : scenes_(scenes), content_(content), start_(start), services_(services), device_(device) {}

  Ref<Label> textCopy;
  Ref<Button> buttonCopy;
  Ref<Button> buttonLoadNextScene;
  FIELDS(textCopy, buttonCopy, buttonLoadNextScene)

  void OnWake() override;
  void OnStart() override;

 private:
  Routine ShowDiagnostics();
  std::string DeviceDiagnostics() const;
  void OnButtonCopyClicked();
  void OnButtonLoadNextScene() { scenes_.Load(1); }

  Scenes& scenes_;
  Content& content_;
  StartOptions& start_;
  AppServices& services_;
  Device& device_;
  std::string installationToken_, id_;
  bool passes_ = false;
  Subscriptions subscriptions_;
};
