#include "game/core/Calendar.h"

#include <charconv>

#include "engine/base/EnumNames.h"
#include "game/core/GameProperties.h"

namespace {

class NewDayManagerImpl final : public NewDayManager {
 public:
  NewDayManagerImpl(KeyValueStore& store, Clock& clock) : store_(store), clock_(clock) {}

  bool IsNewDay(NewDaysEnum purpose) const override {
    const auto last = Read(purpose);
    return !last || clock_.Now().Date() > *last;
  }
  void NewDayUtilized(NewDaysEnum purpose) override { Write(purpose, clock_.Now().Date()); }
  float HoursSpent(NewDaysEnum purpose) const override {
    const auto since = Read(purpose);
    return since ? static_cast<float>(clock_.Now().SecondsSince(*since) / 3600) : 0;
  }
  void HoursSpentUtilized(NewDaysEnum purpose) override { Write(purpose, clock_.Now()); }

 private:
  std::optional<DateTime> Read(NewDaysEnum purpose) const {
    const std::string text = store_.GetText(EnumName(purpose));
    std::int64_t binary = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), binary);
    if (text.empty() || error != std::errc{} || end != text.data() + text.size()) return std::nullopt;
    return DateTime::FromBinary(binary, clock_.UtcOffsetTicks());
  }
  void Write(NewDaysEnum purpose, DateTime date) {
    store_.SetText(EnumName(purpose), std::to_string(date.ToBinary(clock_.UtcOffsetTicks())));
  }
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
