#pragma once
#include <string_view>

#include "engine/compose/Container.h"

/// Steps that happen once in the life of an installation.
enum class OneTimeStep {
  StartValues,
  FirstGuide,
  EngineLesson,
  MagnetLesson,
  DroneLesson,
  FirstLevelBoosters,
  SecondLevelBoosters,
  ThirdLevelBoosters,
  FourthLevelBoosters,
  FirstMap,
  RateUs,
  TicketsPromo,
};

/// Remembers which of them have happened.
class OneTimeInitialize {
 public:
  virtual ~OneTimeInitialize() = default;

  /// With a suffix it is a mark of its own, for a step that is under way.
  virtual bool CheckInitialized(OneTimeStep step, std::string_view suffix = {}) const = 0;
  virtual void SetInitialized(OneTimeStep step, std::string_view suffix = {}, bool value = true) = 0;
};
void BindOneTimeInitialize(Container& container);
