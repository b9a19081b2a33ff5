#include "platform/Analytics.h"

#include <fmt/format.h>

#include <functional>
#include <map>

std::string ToText(const AnalyticsValue& value) {
  if (const auto* text = std::get_if<std::string>(&value)) return *text;
  if (const bool* flag = std::get_if<bool>(&value)) return *flag ? "true" : "false";
  if (const double* number = std::get_if<double>(&value)) return fmt::format("{}", *number);
  return std::to_string(std::get<std::int64_t>(value));
}

namespace {

constexpr std::size_t MostThatWaits = 1000;  // for a service that may never start

class AnalyticsImpl final : public Analytics {
 public:
  explicit AnalyticsImpl(All<AnalyticsPlugin> plugins) : plugins_(plugins) {}

  void LogEvent(std::string_view name, const Parameters& parameters) override {
    Tell(Kind::Event,
         [name = std::string(name), parameters](AnalyticsPlugin& plugin) { plugin.LogEvent(name, parameters); });
  }
  void SetUserProperty(std::string_view name, std::string_view value) override {
    Tell(Kind::UserProperty, [name = std::string(name), value = std::string(value)](AnalyticsPlugin& plugin) {
      plugin.SetUserProperty(name, value);
    });
  }
  void SetOnceUserProperty(std::string_view name, std::string_view value) override {
    Tell(Kind::OnceUserProperty, [name = std::string(name), value = std::string(value)](AnalyticsPlugin& plugin) {
      plugin.SetOnceUserProperty(name, value);
    });
  }

 private:
  enum class Kind { OnceUserProperty, UserProperty, Event };
  using Call = std::function<void(AnalyticsPlugin&)>;

  void Tell(Kind kind, const Call& call) {
    for (AnalyticsPlugin* plugin : plugins_) {
      std::multimap<Kind, Call>& waiting = waiting_[plugin];
      if (plugin->Initialized()) {
        for (const auto& waited : std::exchange(waiting, {})) waited.second(*plugin);
        call(*plugin);
      } else if (waiting.size() < MostThatWaits) {
        waiting.emplace(kind, call);
      }
    }
  }

  All<AnalyticsPlugin> plugins_;
  std::map<AnalyticsPlugin*, std::multimap<Kind, Call>> waiting_;
};

}  // namespace

void BindAnalytics(Container& container) {
  container.Single<AnalyticsImpl>().As<Analytics>();
}
