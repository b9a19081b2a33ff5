#include <fmt/format.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <fstream>
#include <numeric>
#include <string>

#include "app/WindowMachine.h"
#include "benchmarks/Benchmark.h"
#include "engine/base/Log.h"

std::vector<const Benchmark*>& Benchmark::All() {
  static std::vector<const Benchmark*> all;
  return all;
}

void Print(std::string_view name, double value, std::string_view unit) {
  fmt::print("{} {:.3g} {}\n", name, value, unit);
}

void PrintTimes(const std::string& name, std::vector<double> all) {
  std::sort(all.begin(), all.end());
  Print(name, std::accumulate(all.begin(), all.end(), 0.) / static_cast<double>(all.size()), "ms");
  Print(name + "-99", all[all.size() * 99 / 100], "ms");
  Print(name + "-longest", all.back(), "ms");
}

double Milliseconds(const std::function<void()>& call) {
  const auto start = std::chrono::steady_clock::now();
  call();
  return std::chrono::duration<double, std::milli>(std::chrono::steady_clock::now() - start).count();
}

double MillisecondsEach(int times, const std::function<void()>& call) {
  std::vector<double> all;
  for (int i = 0; i < times; ++i) all.push_back(Milliseconds(call));
  std::sort(all.begin(), all.end());
  all.resize(std::max<std::size_t>(1, all.size() * 9 / 10));
  return std::accumulate(all.begin(), all.end(), 0.) / static_cast<double>(all.size());
}

double ResidentMemory() {
  std::ifstream status("/proc/self/statm");
  double all = 0, resident = 0;
  status >> all >> resident;
  return resident * static_cast<double>(::sysconf(_SC_PAGESIZE)) / 1e6;
}

Game::Game(std::unique_ptr<Machine> on, Time time, std::optional<LevelSequenceType> kinds, int level,
           std::string_view screen)
    : machine(std::move(on)) {
  Program::Settings settings;
  settings.content = ContentFolder();
  settings.data = data.Path();
  settings.start.development = true;
  settings.start.kinds = kinds;
  settings.start.screen = screen;
  if (level > 1) settings.start.level = level;
  if (time == Time::Frames) settings.frameTime = PlayStart;
  program = std::make_unique<Program>(*machine, settings);
  play = std::make_unique<Play>(*program);
  play->Start();
}

std::unique_ptr<Machine> MakePictureMachine() {
  WindowSettings settings;
  settings.size = {540, 960};
  settings.visible = false;
  auto machine = std::make_unique<WindowMachine>(settings);
  machine->GetQuality().SetLevel(1);  // one sample a pixel, a shadow map of 1024, one tap
  return machine;
}

/// Each runs in a process of its own, so that none finds what another has left.
int main(int count, char** arguments) {
  const std::vector<std::string_view> wanted(arguments + 1, arguments + count);
  bool failed = false;
  SetLogLevel(LogLevel::Error);  // figures alone
  std::vector<const Benchmark*> all = Benchmark::All();
  std::sort(all.begin(), all.end(), [](const auto* a, const auto* b) { return a->name < b->name; });
  for (const std::string_view name : wanted) {
    if (std::ranges::find(all, name, &Benchmark::name) != all.end()) continue;
    fmt::print("There is no benchmark {}; there are", name);
    for (const Benchmark* benchmark : all) fmt::print(" {}", benchmark->name);
    fmt::print("\n");
    return 1;
  }
  for (const Benchmark* benchmark : all) {
    if (!wanted.empty() && std::find(wanted.begin(), wanted.end(), benchmark->name) == wanted.end()) continue;
    std::fflush(nullptr);
    if (const pid_t process = ::fork(); process == 0) {
      benchmark->run();
      std::fflush(nullptr);
      ::_exit(0);
    } else {
      int status = 0;
      ::waitpid(process, &status, 0);
      if (status == 0) continue;
      fmt::print("{} failed\n", benchmark->name);
      failed = true;
    }
  }
  return failed;
}
