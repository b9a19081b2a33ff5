#include "game/worlds/crystal/CubeCounter.h"

#include "game/basics/core/Figures.h"
#include "game/worlds/bonuslevel/BonusLevel.h"
#include "game/worlds/crystal/CrystalFeedback.h"
#include "game/worlds/crystal/CrystalLevel.h"
#include "game/worlds/crystal/CrystalLevelParts.h"

namespace {

constexpr float LeftAtTheEnd = 0.05f;  // share of the cubes
constexpr float ProgressStep = 0.01f;

class CrystalLevelCubeCounterImpl final : public CrystalLevelCubeCounter,
                                          public Initializable,
                                          public Tickable,
                                          public FigureSource {
 public:
  CrystalLevelCubeCounterImpl(CrystalLevel& cubes, CrystalLevelReferenceHolder& parts, BonusLevelController& level,
                              CrystalFeedback& feedback)
      : parts_(parts), level_(level), feedback_(feedback), all_(cubes.CubeCount()), left_(all_) {}

  void Initialize() override {
    subscriptions_.On(parts_.destroyPlane->OnEnterTriggerEvent, [this](Collider& other) {
      const CrystalLevelCubeComponent* cube = other.Object().Get<CrystalLevelCubeComponent>();
      if (!cube) return;
      if (cube->isCrystal) {
        isCrystalIn_ = true;
      } else {
        --left_;
        swallowed_ += cube->size;
      }
      cube->isCrystal ? other.Object().SetActive(false) : other.Object().Destroy();
    });
  }

  void Tick() override {
    if (!level_.IsRunning()) return;
    if (const int size = std::exchange(swallowed_, 0); size > 0) Count(size);
    if (!std::exchange(isCrystalIn_, false)) return;
    OnCrystalCollected.Raise();
    feedback_.CollectedBigCrystal();
  }

  std::optional<double> Figure(std::string_view name) const override {
    if (name == "crystal.cubes") return all_;
    if (name == "crystal.left") return left_;
    return std::nullopt;
  }

 private:
  void Count(int size) {
    const auto left = static_cast<float>(left_), all = static_cast<float>(all_);
    if (!isComplete_ && left < all * LeftAtTheEnd) {
      isComplete_ = true;
      OnAllCubesCollected.Raise();
      feedback_.CollectedAllCubes();
      parts_.progress->SetValue(1);
      parts_.progressShine->SetActive(true);
    } else {
      feedback_.CollectedCube();
      const float progress = 1 - left / all;
      if (progress - parts_.progress->value > ProgressStep) parts_.progress->SetValue(progress);
    }
    OnCubeCountChanged.Raise(size);
  }

  CrystalLevelReferenceHolder& parts_;
  BonusLevelController& level_;
  CrystalFeedback& feedback_;
  int all_, left_;
  int swallowed_ = 0;  // sizes of the cubes that have not been counted yet
  bool isCrystalIn_ = false;
  bool isComplete_ = false;
  Subscriptions subscriptions_;
};

}  // namespace

void BindCrystalLevelCubeCounter(Container& container) {
  container.Single<CrystalLevelCubeCounterImpl>().As<CrystalLevelCubeCounter, FigureSource>();
}
