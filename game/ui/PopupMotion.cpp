#include "game/ui/PopupMotion.h"

#include "engine/ui/Canvas.h"

namespace {
constexpr float ShowSeconds = 0.25f;
constexpr float SmallestScale = 0.8f;
}  // namespace

bool PopupMotion::IsShown(const SceneObject& popup) {
  const auto* motion = popup.Get<PopupMotion>();
  return popup.IsActive() && !(motion && motion->isLeaving_);
}
void PopupMotion::Show(SceneObject& popup) {
  if (!IsShown(popup)) popup.SetActive(false);
  popup.SetActive(true);
}
void PopupMotion::Hide(SceneObject& popup) {
  auto* motion = popup.Get<PopupMotion>();
  motion && motion->IsActive() ? motion->Leave() : popup.SetActive(false);
}

void PopupMotion::Draw(float share) {
  shown_ = share;
  Object().Get<CanvasGroup>()->alpha = std::clamp(share, 0.f, 1.f);
  panel->SetLocalScale(glm::vec3(glm::mix(SmallestScale, 1.f, share)));
}

void PopupMotion::OnEnable() {
  tweens_.Stop(motion_);
  isLeaving_ = false;
  Object().Get<CanvasGroup>()->interactable = true;
  Draw(0);
  motion_ = tweens_.Start(
      Tween(ShowSeconds, [this](float share) { Draw(share); }).Ease(Easing::OutBack).Unscaled().Of(Object()));
}

void PopupMotion::Leave() {
  tweens_.Stop(motion_);
  isLeaving_ = true;
  Object().Get<CanvasGroup>()->interactable = false;
  motion_ = tweens_.Start(Tween(HideSeconds, [this, from = shown_](float share) { Draw(from * (1 - share)); })
                              .Ease(Easing::InQuad)
                              .Unscaled()
                              .OnComplete([this] { Object().SetActive(false); })
                              .Of(Object()));
}
