#include "engine/scene/Device.h"

#include <stdexcept>

namespace {

class NullDevice final : public Device {
 public:
  explicit NullDevice(DeviceFacts facts) : facts_(std::move(facts)) {}
  std::string SystemLanguage() const override { return facts_.language; }
  glm::ivec2 ScreenSize() const override { return facts_.screenSize; }
  glm::ivec4 SafeArea() const override {
    return facts_.safeArea.z > 0 ? facts_.safeArea : glm::ivec4(0, 0, facts_.screenSize);
  }
  float DotsPerInch() const override { return facts_.dotsPerInch; }
  std::string Name() const override { return facts_.name; }
  std::string Model() const override { return facts_.model; }
  std::string Type() const override { return facts_.type; }
  void SetClipboard(const std::string&) override {}
  void OpenAddress(const std::string&) override {}
  bool IsOnline() const override { return true; }
  std::string ReadAddress(const std::string&) const override { throw std::runtime_error("there is no network"); }

 private:
  DeviceFacts facts_;
};

}  // namespace

std::unique_ptr<Device> MakeNullDevice(DeviceFacts facts) {
  return std::make_unique<NullDevice>(std::move(facts));
}
