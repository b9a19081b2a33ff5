#pragma once
#include <vector>

#include "engine/base/Clock.h"
#include "engine/content/Fields.h"
#include "engine/ui/Graphics.h"

/// The lamps of a machine: its object's children, in the order in which light runs round them.
class MachineLamps final : public Component {
 public:
  explicit MachineLamps(Clock& clock) : clock_(clock) {}

  enum class Pattern {
    Still,        // they stay as they are, or as somebody lights them
    Chase,        // dark and light run round, then every other one is lit in turns
    Alternation,  // the same, from its second half on
    Blink,        // all together
  };
  float alternation = 0.5f;  // seconds that every other one is lit
  FIELDS(alternation)
  RULES(alternation > 0)

  void Play(Pattern pattern);
  int Count() const { return static_cast<int>(lamps_.size()); }
  /// Nothing for a lamp that isn't there.
  void Light(int lamp, bool lit);
  void LightAll(bool lit);

  void OnWake() override;
  void OnUpdate() override;

 private:
  bool IsLit(int lamp, float seconds) const;
  float ChaseSeconds() const;

  Clock& clock_;
  std::vector<Image*> lamps_;
  Pattern pattern_ = Pattern::Still;
  double start_ = 0;
};
