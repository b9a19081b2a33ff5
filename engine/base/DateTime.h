#pragma once
#include <compare>
#include <cstdint>

/// A date and time of day in steps of 100 ns since the first of January of the year 1.
class DateTime {
 public:
  enum class Kind : std::uint8_t { Unspecified = 0, Utc = 1, Local = 2 };

  static constexpr std::int64_t TicksPerSecond = 10'000'000;
  static constexpr std::int64_t TicksPerDay = 86'400 * TicksPerSecond;
  static constexpr std::int64_t UnixEpochTicks = 719'162 * TicksPerDay;  // 1970-01-01

  constexpr DateTime() = default;  // the minimum date
  constexpr explicit DateTime(std::int64_t ticks, Kind kind = Kind::Unspecified) : ticks_(ticks), kind_(kind) {}

  constexpr std::int64_t Ticks() const { return ticks_; }
  constexpr DateTime PlusSeconds(double seconds) const {
    return DateTime(ticks_ + static_cast<std::int64_t>(seconds * TicksPerSecond), kind_);
  }
  /// Seconds from `earlier` to this.
  constexpr double SecondsSince(DateTime earlier) const {
    return static_cast<double>(ticks_ - earlier.ticks_) / TicksPerSecond;
  }
  /// Midnight at the start of this day.
  constexpr DateTime Date() const { return DateTime(ticks_ - ticks_ % TicksPerDay, kind_); }

  /// The 64-bit form that saved data keeps: the ticks in bits 0 to 61, the kind above them. A local time is kept as its
  /// UTC ticks and comes back with the offset of the device that reads it; its number is negative.
  std::int64_t ToBinary(std::int64_t utcOffsetTicks) const;
  static DateTime FromBinary(std::int64_t binary, std::int64_t utcOffsetTicks);

  /// The day alone in the same form. It stays the same day in every time zone, also when it was kept as a local time at
  /// midnight.
  std::int64_t DayToBinary() const { return DateTime(Date().ticks_, Kind::Local).ToBinary(0); }
  static DateTime DayFromBinary(std::int64_t binary) {
    return DateTime(FromBinary(binary, 0).ticks_ + TicksPerDay / 2, Kind::Local).Date();
  }

  friend constexpr auto operator<=>(DateTime a, DateTime b) { return a.ticks_ <=> b.ticks_; }
  friend constexpr bool operator==(DateTime a, DateTime b) { return a.ticks_ == b.ticks_; }

 private:
  std::int64_t ticks_ = 0;
  Kind kind_ = Kind::Unspecified;
};
