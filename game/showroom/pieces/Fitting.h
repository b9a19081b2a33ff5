#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Content.h"
#include "engine/ui/UiSystem.h"
#include "game/basics/services/AdsManager.h"

/// Keeps the foot of its rectangle above the advertising banner, if there is one.
class BannerFitter final : public Component {
 public:
  BannerFitter(UiSystem& ui, Lazy<PelloramAdsManager> ads) : ui_(ui), ads_(ads) {}
  float offsetFromBanner = 0;  // pixels
  FIELDS(offsetFromBanner)
  void OnEnable() override;

 private:
  UiSystem& ui_;
  Lazy<PelloramAdsManager> ads_;
};

/// Moves the top, the foot or both of its rectangle into the safe area, but only when it is told to. What always keeps
/// clear of notches has a SafeArea.
class SafeAreaFitter final : public Component {
 public:
  explicit SafeAreaFitter(UiSystem& ui) : ui_(ui) {}
  bool top = false, bot = false;
  FIELDS(top, bot)
  void Apply();

 private:
  UiSystem& ui_;
};

/// Makes the rectangle of a picture square when it appears: as long as its shorter side.
class RawImagePreserveAspect final : public Component {
 public:
  void OnEnable() override;
};

/// Places copies of a template on a circle around itself: the first one on top, the others clockwise.
class ByCircleSpawner final : public Component {
 public:
  explicit ByCircleSpawner(Content& content) : content_(content) {}
  TemplateName objectToSpawn;
  int numObjects = 8;
  float radius = 2;  // units
  FIELDS(objectToSpawn, numObjects, radius)
  void Spawn();

  /// One of `count` on a circle, its foot towards the middle.
  static void SpawnObjectsByCircleWithCenterDirection(Rect& rect, int index, float radius, int count);

 private:
  Content& content_;
};

enum class AnchorPresets {
  Ignore = 0,
  TopLeft = 1,
  TopCenter = 2,
  TopRight = 3,
  MiddleLeft = 4,
  MiddleCenter = 5,
  MiddleRight = 6,
  BottomLeft = 7,
  BottomCenter = 8,
  BottomRight = 9,
  BottomStretch = 10,
  VertStretchLeft = 11,
  VertStretchRight = 12,
  VertStretchCenter = 13,
  HorStretchTop = 14,
  HorStretchMiddle = 15,
  HorStretchBottom = 16,
  StretchAll = 17,
};
/// `Ignore` and `BottomStretch` only set the position.
void SetAnchor(Rect& rect, AnchorPresets preset, int offsetX = 0, int offsetY = 0);
