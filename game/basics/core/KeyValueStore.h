#pragma once
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>

/// The player's small data: whole numbers, decimals and texts under fixed keys. Reaches the disk by itself, as a part
/// of SavedData; every change is there some seconds later, and at once when the application pauses.
class KeyValueStore {
 public:
  virtual ~KeyValueStore() = default;

  /// The value, or `otherwise` when the key is absent or holds another kind.
  virtual int GetInt(std::string_view key, int otherwise = 0) const = 0;
  virtual double GetDouble(std::string_view key, double otherwise = 0) const = 0;
  virtual std::string GetText(std::string_view key, std::string_view otherwise = {}) const = 0;
  virtual void SetInt(std::string_view key, int value) = 0;
  virtual void SetDouble(std::string_view key, double value) = 0;
  virtual void SetText(std::string_view key, std::string_view value) = 0;

  /// Dates and other numbers of 64 bits are kept as texts. Nothing for any other text.
  std::optional<std::int64_t> GetLong(std::string_view key) const;
  void SetLong(std::string_view key, std::int64_t value) { SetText(key, std::to_string(value)); }

  virtual bool Has(std::string_view key) const = 0;
  virtual void Delete(std::string_view key) = 0;
  virtual void DeleteAll() = 0;
};
