#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// The services that hear of everything, each in its own form, and events.log in the data folder.
void BindAnalyticsPlugins(Container& container);

/// Whether the service for product analytics has started. It waits for the remote values.
class ProductAnalyticsStatus {
 public:
  virtual ~ProductAnalyticsStatus() = default;
  Event<> OnInitialized;
  virtual bool Initialized() const = 0;
};
void BindProductAnalyticsInitializer(Container& container);
/// Tells the social service each time that the player comes to the game.
void BindSocialAnalyticsInitializer(Container& container);

/// How the app's service wants its texts: no blanks, small letters, and no longer than it takes.
namespace AppAnalyticsExtensions {
struct Limit {
  const char* what;
  std::size_t signs;
};
inline constexpr Limit EventName{"event name", 40}, ParameterKey{"event param key", 40},
    ParameterValue{"event param value", 100}, PropertyKey{"user property key", 24},
    PropertyValue{"user property value", 36};
std::string Normalized(std::string_view text);
/// By whole signs. The log hears of what is too long or empty.
std::string Shortened(std::string_view text, const Limit& limit);
}  // namespace AppAnalyticsExtensions
