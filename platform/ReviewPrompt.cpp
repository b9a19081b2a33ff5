#include "platform/ReviewPrompt.h"

#include "engine/base/Log.h"

namespace {

class LocalReviewPrompt final : public ReviewPrompt {
 public:
  Answer<bool> Prepare() override { return Answer<bool>::Of(false); }
  void Launch() override { LogInfo("Review: asked for a rating"); }
};

}  // namespace

void BindReviewPrompt(Container& container) {
  container.Single<LocalReviewPrompt>().As<ReviewPrompt>();
}
