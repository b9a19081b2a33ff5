#include "game/basics/core/Calendar.h"

#include "engine/base/EnumNames.h"
#include "game/basics/core/GameProperties.h"

namespace {

class NewDayManagerImpl final : public NewDayManager {
 public:
  NewDayManagerImpl(KeyValueStore& store, Clock& clock) : store_(store), clock_(clock) {}

  bool IsNewDay(NewDaysEnum purpose) const override {
    const auto last = store_.GetLong(EnumName(purpose));
    return !last || clock_.Now().Date() > DateTime::DayFromBinary(*last);
  }
  void NewDayUtilized(NewDaysEnum purpose) override { store_.SetLong(EnumName(purpose), clock_.Now().DayToBinary()); }
  float HoursSpent(NewDaysEnum purpose) const override {
    const auto since = store_.GetLong(EnumName(purpose));
    if (!since) return 0;
    return static_cast<float>(clock_.Now().SecondsSince(DateTime::FromBinary(*since, clock_.UtcOffsetTicks())) / 3600);
  }
  void HoursSpentUtilized(NewDaysEnum purpose) override {
    store_.SetLong(EnumName(purpose), clock_.Now().ToBinary(clock_.UtcOffsetTicks()));
  }

 private:
  KeyValueStore& store_;
  Clock& clock_;
};

class FirstSessionControllerImpl final : public FirstSessionController {
 public:
  /// Known from the start, whoever asks first.
  explicit FirstSessionControllerImpl(GameProperties& properties)
      : isFirstSession_(properties.FirstLaunchRemoteConfig()) {
    if (isFirstSession_) properties.FirstLaunchRemoteConfig.Set(false);
  }
  bool IsFirstSession() const override { return isFirstSession_; }

 private:
  bool isFirstSession_;
};

}  // namespace

void BindNewDayManager(Container& container) {
  container.Single<NewDayManagerImpl>().As<NewDayManager>();
}
void BindFirstSessionController(Container& container) {
  container.Single<FirstSessionControllerImpl>().As<FirstSessionController>();
}
