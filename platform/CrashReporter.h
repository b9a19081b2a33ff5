#pragma once
#include <exception>
#include <string_view>

#include "engine/compose/Container.h"

/// Takes errors that the game has survived, so that its makers hear of them. Those that the engine has caught come from
/// the log by themselves, each once.
class CrashReporter {
 public:
  virtual ~CrashReporter() = default;
  virtual void Report(std::string_view error) = 0;
  virtual void SetUserId(std::string_view id) = 0;
  void Report(const std::exception& error) { Report(std::string_view(error.what())); }
};

/// Writes them to the log.
void BindCrashReporter(Container& container);
