#include "app/WindowMachine.h"

#include <algorithm>

#include "engine/device/OpenAlSpeaker.h"
#include "engine/device/PictureFiles.h"

namespace {

constexpr int FirstLevel = 3;

constexpr RenderQuality Levels[PictureQuality::Highest + 1] = {
    {1, 0, false, false},  {1, 1024, false, false}, {1, 1024, true, true},
    {2, 2048, true, true}, {4, 2048, true, true},   {4, 2048, true, true},
};

std::unique_ptr<Window> Open(WindowSettings settings) {
  settings.quality = Levels[FirstLevel];
  return MakeWindow(settings);
}

}  // namespace

WindowMachine::WindowMachine(const WindowSettings& settings)
    : window_(Open(settings)),
      quality_(window_->GetRenderer()),
      speaker_(settings.visible ? MakeOpenAlSpeaker() : std::make_unique<NoSpeaker>()) {}

void WindowMachine::SavePicture(const std::filesystem::path& file) {
  ::SavePicture(window_->GetRenderer().ReadPicture(), file);
}

float WindowMachine::DifferenceTo(const std::filesystem::path& kept) {
  return DifferenceToKept(window_->GetRenderer().ReadPicture(), kept);
}

void WindowMachine::Show() {
  quality_.FrameEnds(window_->Show());
}

WindowMachine::Quality::Quality(GlRenderer& renderer) : renderer_(renderer) {
  level_ = FirstLevel;
  Apply();
}

void WindowMachine::Quality::SetLevel(int level) {
  level_ = std::clamp(level, 0, Highest);
  if (level_ < drawnLevel_) Apply();
}

void WindowMachine::Quality::SceneBegins() {
  Apply();
  renderer_.WarmUp();
}

void WindowMachine::Quality::Apply() {
  drawnLevel_ = level_;
  renderer_.SetQuality(Levels[level_]);
}

void WindowMachine::Quality::FrameEnds(bool hasPicture) {
  const auto now = std::chrono::steady_clock::now();
  const float seconds = std::chrono::duration<float>(now - std::exchange(last_, now)).count();
  if (hasPicture) frameTime_ += (seconds - frameTime_) * 0.1f;
}
