#pragma once
#include "engine/ui/Graphics.h"
#include "program/Options.h"
#include "tests/game/PlayFixture.h"

/// The ready screens, each alone.
class KitTest : public PlayTest {
 protected:
  void Open(const std::string& screen) {
    Start({.level = ScreensLevel, .screen = screen});
    play->Start();
    play->Seconds(0.5);
  }
  bool IsOn(const std::string& name) const { return program->Ui().Find(name) != nullptr; }
  std::string Text(const std::string& name) const { return program->Ui().Find(name)->Get<Label>()->Text(); }
};
