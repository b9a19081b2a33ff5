#pragma once
#include <optional>
#include <string_view>

/// A service that can say how things stand, in numbers with names ("vehicle.x", "cubes.cut"). Scripted plays and the
/// development panel ask for them. Offer it: `container.Single<XImpl>().As<X, FigureSource>()`.
class FigureSource {
 public:
  virtual ~FigureSource() = default;
  /// Nothing for a name that this service does not know.
  virtual std::optional<double> Figure(std::string_view name) const = 0;
};
