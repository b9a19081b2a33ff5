#include "game/boosters/BoostersController.h"

namespace {

class NoBoosters final : public BoostersController {
 public:
  bool CheckActiveBooster(BoosterType) const override { return false; }
};

}  // namespace

void BindBoostersController(Container& container) {
  container.Single<NoBoosters>().As<BoostersController>();
}
