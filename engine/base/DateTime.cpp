#include "engine/base/DateTime.h"

namespace {
constexpr std::int64_t TicksMask = 0x3FFF'FFFF'FFFF'FFFF;
constexpr int KindShift = 62;
}  // namespace

std::int64_t DateTime::ToBinary(std::int64_t utcOffsetTicks) const {
  const std::int64_t ticks = kind_ == Kind::Local ? ticks_ - utcOffsetTicks : ticks_;
  const std::uint64_t kind = static_cast<std::uint64_t>(kind_) << KindShift;
  return static_cast<std::int64_t>(kind | (static_cast<std::uint64_t>(ticks) & TicksMask));
}

DateTime DateTime::FromBinary(std::int64_t binary, std::int64_t utcOffsetTicks) {
  const auto bits = static_cast<std::uint64_t>(binary);
  const std::uint64_t kindBits = bits >> KindShift;
  const auto ticks = static_cast<std::int64_t>(bits & TicksMask);
  if (kindBits >= 2) return DateTime(ticks + utcOffsetTicks, Kind::Local);
  return DateTime(ticks, static_cast<Kind>(kindBits));
}
