#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "game/basics/core/BonusLevelType.h"

/// Why a bonus scene is loaded.
enum class BonusSceneLoadSource { Button = 0, Map = 1, Reload = 2 };

/// The way between the main scene and the bonus scenes. Every change of level loads a scene.
class GameSceneLoad {
 public:
  virtual ~GameSceneLoad() = default;

  /// The main scene comes back from a bonus scene and finds its place again.
  virtual bool NeedRestore() const = 0;
  virtual void SetNeedRestore(bool value) = 0;
  /// Just before a bonus scene is loaded.
  Event<> OnLoadingBonusSceneEvent;
  virtual void LoadMainScene() = 0;
  virtual bool HasBonusScene(BonusLevelType bonusLevelType) const = 0;
  virtual void LoadBonusScene(BonusLevelType bonusLevelType, BonusSceneLoadSource bonusSceneLoadSource) = 0;
  /// Of the last load that was no reload.
  virtual BonusSceneLoadSource LastBonusSceneLoadSource() const = 0;
};
void BindGameSceneLoad(Container& container);
