#include "platform/ConsentService.h"

namespace {

class LocalConsentService final : public ConsentService {
 public:
  Answer<Information> Update() override { return Answer<Information>::Of({}); }
  Answer<bool> ShowForm() override { return Answer<bool>::Failure("there is no form"); }
};

}  // namespace

void BindConsentService(Container& container) {
  container.Single<LocalConsentService>().As<ConsentService>();
}
