#pragma once
#include "engine/base/Tween.h"
#include "engine/content/Fields.h"
#include "engine/ui/Rect.h"
#include "game/basics/sounds/AudioHandler.h"

/// The wheel and its pointer. Its angle grows to the left at the top, so that the sectors pass the pointer in their
/// order.
class LuckySpinWheel final : public Component {
 public:
  LuckySpinWheel(Tweens& tweens, Lazy<AudioHandler> audio) : tweens_(tweens), audio_(audio) {}

  static constexpr int Sectors = 8;
  static constexpr float SectorAngle = 360.f / Sectors;

  Ref<SceneObject> wheel;  // all that turns
  Ref<SceneObject> rewardSpawnPoint;
  Ref<SceneObject> arrowRotator;
  FIELDS(wheel, rewardSpawnPoint, arrowRotator)

  /// Puts a prize's tile into its sector.
  void PlaceReward(Rect& view, int sector);
  /// Comes round to where its first sector is on top.
  void TurnIn();
  /// From wherever it stands to this angle, after some turns: it gathers speed, clicks past its pegs and runs out.
  static constexpr float SpinSeconds = 4;
  void Spin(float finalAngle);

 private:
  void Turn(float angle);
  void Tick();

  Tweens& tweens_;
  Lazy<AudioHandler> audio_;
  float angle_ = 0;  // degrees
  float bent_ = 0;   // the pointer
  TweenId turning_, bending_;
};
