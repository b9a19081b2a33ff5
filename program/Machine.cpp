#include "program/Machine.h"

#include <stdexcept>

namespace {

class StillQuality final : public PictureQuality {
 public:
  int Level() const override { return level_; }
  void SetLevel(int level) override { level_ = level; }
  float SmoothedFrameTime() const override { return 1 / 60.f; }

 private:
  int level_ = Highest;
};

class NullMachine final : public Machine {
 public:
  explicit NullMachine(DeviceFacts facts)
      : renderer_(MakeNullRenderer(facts.screenSize)), device_(MakeNullDevice(std::move(facts))) {}
  Renderer& GetRenderer() override { return *renderer_; }
  Device& GetDevice() override { return *device_; }
  PictureQuality& GetQuality() override { return quality_; }
  Speaker& GetSpeaker() override { return speaker_; }
  void SavePicture(const std::filesystem::path& file) override {
    throw std::runtime_error(file.string() + " cannot be drawn without a renderer");
  }
  float DifferenceTo(const std::filesystem::path& kept) override {
    throw std::runtime_error(kept.string() + " cannot be compared without a renderer");
  }

 private:
  std::unique_ptr<Renderer> renderer_;
  std::unique_ptr<Device> device_;
  StillQuality quality_;
  NoSpeaker speaker_;
};

}  // namespace

std::unique_ptr<Machine> MakeNullMachine(DeviceFacts facts) {
  return std::make_unique<NullMachine>(std::move(facts));
}
