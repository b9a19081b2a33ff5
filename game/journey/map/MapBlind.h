#pragma once
#include "engine/base/Routine.h"
#include "engine/compose/Container.h"
#include "engine/ui/Graphic.h"

/// A wave as high as its rectangle, with foam on both edges.
class MapWave final : public Graphic {
 public:
  Colour crest, shallow;
  FIELDS(colour, catchesPointer, crest, shallow)

  /// Where its upper and its lower edge lie: 0 the foot of the rectangle, 1 its top.
  void SetEdges(float upper, float lower);
  void Build(SurfaceBuilder& builder, glm::vec4 area) override;

 private:
  void Sheet(SurfaceBuilder& builder, glm::vec4 area, float inset, Colour colour) const;
  float upper_ = 0, lower_ = 0;
};

class MapBlindReferenceHolderComponent final : public Component {
 public:
  Ref<SceneObject> blindObject;
  Ref<MapWave> wave;
  Ref<SceneObject> sign;  // in the middle while it is closed
  float seconds = 0.45f;  // to close, and to open
  FIELDS(blindObject, wave, sign, seconds)
  RULES(seconds > 0)
};

/// The curtain between island and map: a wave rises over the screen, and later rolls on.
class MapBlindView {
 public:
  virtual ~MapBlindView() = default;
  virtual Routine ShowBlind() = 0;  // it stays closed
  virtual Routine HideBlind() = 0;
};
void BindMapBlindView(Container& container);

/// The curtain of the open map.
class MapScreenBlindController {
 public:
  virtual ~MapScreenBlindController() = default;
  virtual void ShowMap() = 0;
  virtual Routine HideMap() = 0;
};
void BindMapScreenBlindController(Container& container);
