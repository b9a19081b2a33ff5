#pragma once
#include <fmt/format.h>

#include <exception>
#include <functional>
#include <string>
#include <string_view>
#include <utility>

/// The console log, in three levels, one line a message. The one thing besides memory that every thread shares.
enum class LogLevel { Info, Warning, Error };

void WriteLog(LogLevel level, std::string_view message);

template <class... Args>
void LogInfo(fmt::format_string<Args...> format, Args&&... args) {
  WriteLog(LogLevel::Info, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogWarning(fmt::format_string<Args...> format, Args&&... args) {
  WriteLog(LogLevel::Warning, fmt::format(format, std::forward<Args>(args)...));
}
template <class... Args>
void LogError(fmt::format_string<Args...> format, Args&&... args) {
  WriteLog(LogLevel::Error, fmt::format(format, std::forward<Args>(args)...));
}

/// An error that the game survives, under the name of whoever made it. The same one again, as in each frame, is only
/// counted.
void LogCaught(std::string_view name, const std::exception& error);

/// Has one of many do its part: an error in it leaves the others alone. Only then the name is looked at.
template <class Name, class Call>
void Guarded(const Name& name, const Call& call) {
  try {
    call();
  } catch (const std::exception& error) {
    LogCaught(name, error);
  }
}

/// Whoever reports caught errors takes them over from the log, which gets them back with null. Each is told anew then.
void SetErrorReport(std::function<void(std::string_view error)> report);

/// Lines of this level and above are written; the others are only counted.
void SetLogLevel(LogLevel lowest);

/// How many errors have been logged since the program started.
int LoggedErrors();
