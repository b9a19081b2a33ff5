#pragma once
#include <chrono>
#include <memory>

#include "engine/device/Window.h"
#include "program/Machine.h"

/// A window, on the screen or only for its pictures.
class WindowMachine final : public Machine {
 public:
  explicit WindowMachine(const WindowSettings& settings);

  Window& GetWindow() { return *window_; }
  Renderer& GetRenderer() override { return window_->GetRenderer(); }
  Device& GetDevice() override { return window_->GetDevice(); }
  PictureQuality& GetQuality() override { return quality_; }
  Speaker& GetSpeaker() override { return *speaker_; }
  void SavePicture(const std::filesystem::path& file) override;
  float DifferenceTo(const std::filesystem::path& kept) override;

  void Finish() override { window_->GetRenderer().Finish(); }

  /// Shows what has been drawn.
  void Show();

 private:
  class Quality final : public PictureQuality {
   public:
    explicit Quality(GlRenderer& renderer);
    int Level() const override { return level_; }
    void SetLevel(int level) override;
    float SmoothedFrameTime() const override { return frameTime_; }
    void SceneBegins() override;
    /// What needed no new picture says nothing about how fast they come.
    void FrameEnds(bool hasPicture);

   private:
    void Apply();

    GlRenderer& renderer_;
    int level_ = 0;
    int drawnLevel_ = 0;          // lower until the next scene, once the level has risen
    float frameTime_ = 1 / 50.f;  // calls for no other level, as long as no picture is shown
    std::chrono::steady_clock::time_point last_ = std::chrono::steady_clock::now();
  };

  std::unique_ptr<Window> window_;
  Quality quality_;
  std::unique_ptr<Speaker> speaker_;  // pictures are silent
};
