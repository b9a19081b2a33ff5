#include "game/basics/ui/Buttons.h"

#include "engine/scene/ObjectTweens.h"

bool EscapeKey::Key(int key, bool down) {
  if (key != InputEvent::Escape || !down || !ui_.FindTouch(Object()).reaches) return false;
  Object().Get<Button>()->PointerClick({});
  return true;
}

Routine WaitForPress(Button& button, Tweens& tweens) {
  SceneObject& object = button.Object();
  PopIn(tweens, object, 0.25f);
  bool isPressed = false;
  Subscriptions press;
  press.On(button.OnClick, [&isPressed] { isPressed = true; });
  co_await Until([&isPressed] { return isPressed; });
  object.SetActive(false);
}
