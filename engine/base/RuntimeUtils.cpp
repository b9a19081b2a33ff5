#include "engine/base/RuntimeUtils.h"

#include <cstdlib>
#include <utility>

#include "engine/base/Log.h"

namespace RuntimeUtils {
namespace {
std::function<void()>& End() {
  static std::function<void()> end;
  return end;
}
}  // namespace

void LogAndCrash(std::string_view message) {
  WriteLog(LogLevel::Error, message.empty() ? "Unknown error" : message);
  Crash();
}

void LogAndCrash(const std::exception& error) {
  LogAndCrash(std::string_view(error.what()));
}

void Crash() {
  if (End()) End()();
  std::abort();
}

CrashHandler::CrashHandler(std::function<void()> end) : before_(std::exchange(End(), std::move(end))) {}
CrashHandler::~CrashHandler() {
  End() = std::move(before_);
}

}  // namespace RuntimeUtils
