#include "game/payment/IAP.h"

namespace {

class ClosedStore final : public IAP {
 public:
  std::optional<std::string> FindPrice(IAPProduct) const override { return std::nullopt; }
  bool IsPurchased(IAPProduct) const override { return false; }
  void BuyProduct(IAPProduct, IAPProductCartType, std::function<void(bool)> answer) override {
    OnInteractionStarted.Raise();
    answer(false);
    OnInteractionEnded.Raise();
  }
};

}  // namespace

void BindIAP(Container& container) {
  container.Single<ClosedStore>().As<IAP>();
}
