#pragma once
#include "engine/base/Random.h"
#include "engine/base/Routine.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"
#include "game/showroom/kit/Kit.h"

namespace Kit {

/// A bar that fills in a given time, whatever is really loaded, once each time it is made.
class FakeLoading final : public Component {
 public:
  explicit FakeLoading(Random& random) : random_(random) {}

  Ref<Slider> progressBar;
  Ref<Label> progressText;     // what stands in it goes on, with the percentage behind
  float loadingTime = 2;       // seconds
  bool randomizeTime = false;  // in one or two stretches: two take half the time
  FIELDS(progressBar, progressText, loadingTime, randomizeTime)

  Event<> OnBegun, OnFull;
  void OnStart() override;

 private:
  Routine FillSteadily();
  Routine FillInStretches();
  void ShowProgress() const;
  Random& random_;
  std::string words_;
};
void InstallLoadingScreen(Container& container, SceneObject& screen);

}  // namespace Kit
