#pragma once
#include <exception>
#include <functional>
#include <string_view>

/// The one way out for faults in the set-up of the game: a missing scene object, component, settings entry or sound.
namespace RuntimeUtils {

/// Logs the message ("Unknown error" when it is empty) and ends the process at once, saving nothing.
[[noreturn]] void LogAndCrash(std::string_view message);
[[noreturn]] void LogAndCrash(const std::exception& error);
[[noreturn]] void Crash();

/// Puts `end` in place of the end of the process while it lives, so that a test can watch a crash; `end` must throw.
class CrashHandler {
 public:
  explicit CrashHandler(std::function<void()> end);
  ~CrashHandler();
  CrashHandler(const CrashHandler&) = delete;
  CrashHandler& operator=(const CrashHandler&) = delete;

 private:
  std::function<void()> before_;
};

}  // namespace RuntimeUtils
