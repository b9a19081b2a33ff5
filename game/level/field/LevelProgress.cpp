#include "game/level/field/LevelProgress.h"

#include "game/level/field/FieldKind.h"
#include "game/level/field/LevelMapGenerator.h"

namespace {

class LevelProgressImpl final : public LevelProgress, public Initializable {
 public:
  explicit LevelProgressImpl(LevelMapGenerator& level) : level_(level) {}

  void Initialize() override {
    const FieldProgress progress = level_.Kind().Build(level_.Level());
    part_ = &progress.part;
    subscriptions_.On(progress.OnCutPower, [this](int power) { OnCutPowerEvent.Raise(power); });
    subscriptions_.On(progress.OnRestored, [this] {
      current_ = part_->CurrentProgress();
      OnLevelLoadedWithProgressPercents.Raise(Fraction());
    });
    subscriptions_.On(part_->OnProgressUpdated, this, &LevelProgressImpl::Advance);
    max_ = part_->FullProgress();
    OnLevelLoadedWithProgressPercents.Raise(Fraction());
  }
  int MaxProgressValue() const override { return max_; }
  int CurrentProgressValue() const override { return current_; }

 private:
  void Advance() {
    for (int left = part_->CurrentProgress() - current_; left > 0; --left) {
      ++current_;
      OnValueUpdated.Raise();
      OnCutCountEvent.Raise(current_);
    }
    OnProgressPercentsChanged.Raise(Fraction());
  }
  float Fraction() const { return max_ > 0 ? static_cast<float>(current_) / static_cast<float>(max_) : 0; }

  LevelMapGenerator& level_;
  LevelPart* part_ = nullptr;
  int max_ = 0;
  int current_ = 0;
  Subscriptions subscriptions_;
};

}  // namespace

void BindLevelProgress(Container& container) {
  container.Single<LevelProgressImpl>().As<LevelProgress>();
}
