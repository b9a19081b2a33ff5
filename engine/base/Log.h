#pragma once
#include <fmt/format.h>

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

/// Lines of this level and above are written; the others are only counted.
void SetLogLevel(LogLevel lowest);

/// How many errors have been logged since the program started.
int LoggedErrors();
