#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/scene/Component.h"
#include "engine/ui/Graphics.h"

/// Covers everything while a scene is loaded and half a second longer. Show it, then load.
class Splash {
 public:
  virtual ~Splash() = default;
  /// False from Show until the player can act: the cover fades then.
  virtual bool Loaded() const = 0;
  /// Some of the cover is still there.
  virtual bool IsSeen() const = 0;
  Event<> OnLoadingFinished;
  virtual void Show() = 0;
};

/// On the root object "CanvasSplash" of the start-up scene. A scene without one has no cover.
void BindSplash(Container& container);

/// What the splash consists of.
class SplashComponent final : public Component {
 public:
  Ref<SceneObject> mainImage;  // the cover
  Ref<Image> title;
  Ref<Label> textLoading;
  Ref<Label> versionNumberText;
  FIELDS(mainImage, title, textLoading, versionNumberText)
};
