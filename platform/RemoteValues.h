#pragma once
#include <map>
#include <string>

#include "engine/base/Answer.h"
#include "engine/compose/Container.h"

/// The service that holds values set by the game's makers.
class RemoteValues {
 public:
  virtual ~RemoteValues() = default;
  using Values = std::map<std::string, std::string, std::less<>>;
  virtual void SetDefaults(const Values& defaults) = 0;
  /// True when this call has brought new values.
  virtual Answer<bool> FetchAndActivate() = 0;
  /// Empty for a key that it does not know.
  virtual std::string Text(std::string_view key) const = 0;
  virtual const Values& All() const = 0;
};

/// Reads tables/remoteValues.txt.
void BindRemoteValues(Container& container);
