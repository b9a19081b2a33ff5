#include "engine/base/Log.h"

#include <cstdio>
#include <mutex>

namespace {
struct LogState {
  std::mutex mutex;
  LogLevel lowest = LogLevel::Info;
  int errors = 0;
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

void SetLogLevel(LogLevel lowest) {
  const std::scoped_lock lock(State().mutex);
  State().lowest = lowest;
}

int LoggedErrors() {
  const std::scoped_lock lock(State().mutex);
  return State().errors;
}
