#pragma once
#include <map>

#include "engine/base/Clock.h"
#include "game/basics/core/KeyValueStore.h"

/// A clock that stands where a test puts it.
class SetTime final : public TimeSource {
 public:
  double SecondsSinceStart() override { return 0; }
  DateTime UtcNow() override { return utc; }
  std::int64_t UtcOffsetTicks() override { return static_cast<std::int64_t>(zone * 3600) * DateTime::TicksPerSecond; }
  DateTime utc;
  double zone = 0;  // hours
};

/// Keeps texts and whole numbers while a test runs.
class SmallStore final : public KeyValueStore {
 public:
  int GetInt(std::string_view key, int otherwise) const override {
    return Has(key) ? std::stoi(GetText(key, "")) : otherwise;
  }
  double GetDouble(std::string_view, double otherwise) const override { return otherwise; }
  std::string GetText(std::string_view key, std::string_view otherwise) const override {
    const auto found = values_.find(std::string(key));
    return found == values_.end() ? std::string(otherwise) : found->second;
  }
  void SetInt(std::string_view key, int value) override { SetText(key, std::to_string(value)); }
  void SetDouble(std::string_view, double) override {}
  void SetText(std::string_view key, std::string_view value) override { values_[std::string(key)] = value; }
  bool Has(std::string_view key) const override { return values_.contains(std::string(key)); }
  void Delete(std::string_view key) override { values_.erase(std::string(key)); }
  void DeleteAll() override { values_.clear(); }

 private:
  std::map<std::string, std::string> values_;
};
