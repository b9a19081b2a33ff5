#include "engine/content/ComponentTypes.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "engine/ui/Layouts.h"
#include "engine/ui/ModelView.h"
#include "engine/ui/OverWorld.h"
#include "engine/ui/ScrollPages.h"
#include "engine/ui/UiSystem.h"
#include "engine/ui/WorldLabel.h"

void AddUiComponents(ComponentTypes& types) {
  types.Add<Rect>();
  types.Add<Canvas>();
  types.Add<SafeArea>();
  types.Add<CanvasGroup>();
  types.Add<Mask>();
  types.Add<Image>();
  types.Add<RawImage>();
  types.Add<Panel>();
  types.Add<Shade>();
  types.Add<Gauge>();
  types.Add<Label>();
  types.Add<ModelView>();
  types.Add<Button>();
  types.Add<TextLinks>();
  types.Add<Slider>();
  types.Add<ScrollView>();
  types.Add<ScrollBar>();
  types.Add<ScrollPages>();
  types.Add<OverWorld>();
  types.Add<Joystick>();
  types.Add<ListLayout>();
  types.Add<GridLayout>();
  types.Add<SharedPlace>();
  types.Add<IconAndText>();
  types.Add<WorldLabel>();
}
