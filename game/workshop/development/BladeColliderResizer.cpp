#include "game/workshop/development/BladeColliderResizer.h"

#include "game/level/vehicle/BladeView.h"
#include "game/level/vehicle/StageProperties.h"

namespace {

constexpr float BladePartSize = 0.5f;
constexpr float FurtherAhead = 2.95f;  // of the triggers' middle

class BladeColliderResizerImpl final : public BladeColliderResizer {
 public:
  BladeColliderResizerImpl(BladesParent& blades, StageProperties& stages) : blades_(blades), stages_(stages) {}

  void UpdateLenght() override {
    for (const auto& trigger : blades_.triggers) {
      trigger->SetShape({trigger->centre.x, trigger->centre.y, FurtherAhead}, trigger->size);
    }
  }
  void UpdateWide(int countParts) override {
    const auto width = static_cast<std::size_t>(stages_.TempIndex(Item::BladeWidth));
    const float wide = blades_.colliderSizes.at(width) + BladePartSize * static_cast<float>(countParts);
    for (const auto& trigger : blades_.triggers) {
      const float side = trigger->centre.x < 0 ? -wide / 2 : wide / 2;
      trigger->SetShape({side, trigger->centre.y, trigger->centre.z}, {wide, trigger->size.y, trigger->size.z});
    }
  }

 private:
  BladesParent& blades_;
  StageProperties& stages_;
};

}  // namespace

void BindBladeColliderResizer(Container& container) {
  container.Single<BladeColliderResizerImpl>().As<BladeColliderResizer>();
}
