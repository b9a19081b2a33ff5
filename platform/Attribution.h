#pragma once
#include <string>
#include <string_view>

#include "engine/base/Event.h"
#include "engine/compose/Container.h"
#include "platform/AdMediation.h"

/// Finds out which advertisement has brought the player here.
class Attribution {
 public:
  virtual ~Attribution() = default;
  Event<const std::string&> OnConversionDataSuccess;  // a JSON object
  virtual void Start() = 0;
  virtual void SetUserId(std::string_view id) = 0;
  virtual void SetUninstallToken(std::string_view token) = 0;
  virtual void LogAdRevenue(const AdImpressionData& impression) = 0;
};
/// Notes in the log what it is told.
void BindAttribution(Container& container);
