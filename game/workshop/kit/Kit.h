#pragma once
#include <span>
#include <string_view>

#include "game/basics/ui/Popup.h"

/// Ready screens for games of levels. No flow of this game opens them: `./play --screen NAME` shows each one alone,
/// with all that belongs to it.
namespace Kit {

class KitScreen : public Screen {
 public:
  virtual void Show() = 0;
  Event<> OnOver;  // it has gone, and its owner may take it away
};

/// The base of those that are popups.
class KitPopup : public Popup<KitScreen> {
 protected:
  using Popup::Popup;
  void OnGone() override { OnOver.Raise(); }
};

/// One that can be opened by its name.
struct Exhibit {
  std::string_view name;
  const char* look;                                            // its template
  void (*install)(Container& container, SceneObject& screen);  // binds its parts and one KitScreen
};
/// Install.cpp lists them.
std::span<const Exhibit> Exhibits();

/// Whoever shows the screens: where their exits lead.
class Owner {
 public:
  virtual ~Owner() = default;
  /// To the next screen, as soon as this one has gone. It comes back when that one closes.
  virtual void GoTo(std::string_view exhibit) = 0;
};

}  // namespace Kit
