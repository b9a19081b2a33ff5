#pragma once
#include "engine/scene/Runner.h"

/// Starts the services of the project when its object is switched on.
class SceneContext final : public Component {
 public:
  explicit SceneContext(Runner& runner) : runner_(runner) {}
  void OnWake() override;

 private:
  Runner& runner_;
};
