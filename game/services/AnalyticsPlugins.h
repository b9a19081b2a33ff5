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

/// How the app's service wants its texts: no blanks, small letters, and no longer than it takes.
namespace AppAnalyticsExtensions {
inline constexpr std::size_t EventName = 40, ParameterKey = 40, ParameterValue = 100, PropertyKey = 24,
                             PropertyValue = 36;  // signs
std::string Normalized(std::string_view text);
/// By whole signs.
std::string Shortened(std::string_view text, std::size_t longest);
}  // namespace AppAnalyticsExtensions
