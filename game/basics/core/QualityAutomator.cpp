#include "game/basics/core/QualityAutomator.h"

#include <set>

#include "engine/base/Log.h"
#include "engine/view/PictureQuality.h"

namespace {

constexpr int FramesInARow = 120;
constexpr int Pause = -3;  // frames later than after a single slow one

class QualityAutomator final : public Tickable {
 public:
  explicit QualityAutomator(PictureQuality& quality) : quality_(quality) {}

  void Tick() override {
    const float framesASecond = 1 / quality_.SmoothedFrameTime();
    upCounter_ = framesASecond > 57 ? upCounter_ + 1 : 0;
    if (const int next = quality_.Level() + 1;
        upCounter_ > FramesInARow && next <= PictureQuality::Highest && !known_.contains(next)) {
      known_.insert(next);
      quality_.SetLevel(next);
      LogInfo("Increased quality level to {0}", next);
      upCounter_ = Pause;
    }
    downCounter_ = framesASecond < 45 ? downCounter_ + 1 : 0;
    if (const int level = quality_.Level(); downCounter_ > FramesInARow && level >= 1) {
      known_.insert(level);
      quality_.SetLevel(level - 1);
      LogInfo("Decreased quality level to {0}", level - 1);
      downCounter_ = Pause;
    }
  }

 private:
  PictureQuality& quality_;
  std::set<int> known_;  // reached by raising, or left by lowering: never raised into again
  int upCounter_ = 0;
  int downCounter_ = 0;
};

}  // namespace

void BindQualityAutomator(Container& container) {
  container.Single<QualityAutomator>();
}
