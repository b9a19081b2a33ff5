#pragma once
#include <vector>

#include "engine/content/Content.h"
#include "engine/ui/Graphics.h"
#include "engine/view/ViewSystem.h"

/// Fields of cubes, a loaded trunk, and cubes that fly about: what the splash shows of the game.
class SplashCubes final : public Component, private Drawable {
 public:
  SplashCubes(ViewSystem& view, Assets& assets) : view_(view), assets_(assets) {}

  struct Look {
    TextureName texture;
    Colour farColour;
    FIELDS(texture, farColour)
  };
  std::vector<Look> looks;  // of the three fields, the nearest first
  Ref<SceneObject> vehicle;
  FIELDS(looks, vehicle)
  RULES(looks.size() == 3)

  void OnEnable() override { view_.Add(*this); }
  void OnDisable() override { view_.Remove(*this); }

 private:
  void Draw(ViewSystem& view) override;
  ViewSystem& view_;
  Assets& assets_;
};

/// Draws a template once, as its camera sees it, and keeps the picture. Draws it anew when the screen has another
/// shape.
class SplashPicture final : public Component {
 public:
  SplashPicture(ViewSystem& view, Renderer& renderer, Content& content)
      : view_(view), renderer_(renderer), content_(content) {}
  TemplateName stage;
  FIELDS(stage)

  void OnEnable() override { OnUpdate(); }
  void OnUpdate() override;

 private:
  ViewSystem& view_;
  Renderer& renderer_;
  Content& content_;
  DrawnTexture picture_;
};
