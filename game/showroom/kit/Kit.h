#pragma once
#include <optional>
#include <string_view>

#include "game/basics/ui/Popup.h"
#include "game/basics/ui/ScreenPresets.h"

/// Ready screens for games of levels. No flow of this game opens them: `./play --screen NAME` shows each one alone,
/// with all that belongs to it.
namespace Kit {

class KitScreen : public Screen {
 public:
  virtual void Show() = 0;
  /// Another one that wants to be seen first, whenever the player arrives here. Empty: none.
  virtual std::string_view ComesFirst() { return {}; }
  Event<> OnOver;  // it has gone, and its owner may take it away
};

/// The base of those that are popups. One that has several looks names their presets.
class KitPopup : public Popup<KitScreen> {
 public:
  void Show() override {
    Popup::Show();
    if (presets_.ActivePresetGo()) presets_.ShowActivePreset();
  }

 protected:
  using Popup::Popup;
  void SetPreset(SceneObject& preset) { presets_.SetActivePreset(preset, IsOpen(), true); }
  void OnGone() override { OnOver.Raise(); }

 private:
  ScreenPresetsChanger presets_;
};

/// The player has it already, and is still to see it.
struct Gift {
  int productId = 0;  // 0: gems
  int gems = 0;
};

/// What the player gets for a level.
struct LevelReward {
  int gems = 50;
  int multiplier = 3;  // for an ad
  FIELDS(gems, multiplier)
  RULES(gems > 0, multiplier > 1)
};

/// Whoever shows the screens: where their exits lead, and what they give.
class Owner {
 public:
  virtual ~Owner() = default;
  std::optional<Gift> gift;  // from one screen to the next
  LevelReward levelReward;
  /// To the next screen, as soon as this one has gone. It comes back when that one closes. Of several, the last comes
  /// first.
  virtual void GoTo(std::string_view exhibit) = 0;
};

}  // namespace Kit
