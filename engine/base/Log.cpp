#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>
#include <set>

namespace {
struct LogState {
  std::mutex mutex;
  LogLevel lowest = LogLevel::Info;
  int errors = 0;
  std::set<std::string> caught;
  std::function<void(std::string_view)> report;
};

LogState& State() {
  static LogState* state = new LogState;  // outlives whatever still logs while the program ends
  return *state;
}
}  // namespace

void WriteLog(LogLevel level, std::string_view message) {
  LogState& state = State();
  const std::scoped_lock lock(state.mutex);
  if (level == LogLevel::Error) ++state.errors;
  if (level < state.lowest) return;
  std::FILE* out = level == LogLevel::Info ? stdout : stderr;
  const std::string line = std::string(message) + '\n';
  std::fwrite(line.data(), 1, line.size(), out);  // never throws, also when the log's disk is full
  std::fflush(out);
}

void LogCaught(std::string_view name, const std::exception& error) {
  const std::string text = fmt::format("{}: {}", name, error.what());
  LogState& state = State();
  std::unique_lock lock(state.mutex);
  if (!state.caught.insert(text).second) {
    ++state.errors;
    return;
  }
  const auto report = state.report;
  lock.unlock();
  report ? report(text) : WriteLog(LogLevel::Error, text);
}

void SetErrorReport(std::function<void(std::string_view)> report) {
  const std::scoped_lock lock(State().mutex);
  State().report = std::move(report);
  State().caught.clear();
}

void SetLogLevel(LogLevel lowest) {
  const std::scoped_lock lock(State().mutex);
  State().lowest = lowest;
}

int LoggedErrors() {
  const std::scoped_lock lock(State().mutex);
  return State().errors;
}
