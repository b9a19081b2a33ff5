#pragma once
#include "engine/base/Event.h"
#include "engine/compose/Container.h"

/// Where the progress of one kind of level comes from.
class LevelPart {
 public:
  virtual ~LevelPart() = default;
  Event<> OnProgressUpdated;
  virtual int FullProgress() const = 0;
  virtual int CurrentProgress() const = 0;
};

/// How much of the level's material has been worked through, one event for each unit.
class LevelProgress {
 public:
  virtual ~LevelProgress() = default;
  Event<int> OnCutCountEvent;
  Event<> OnValueUpdated;
  Event<int> OnCutPowerEvent;  // the strength of what was cut
  virtual int MaxProgressValue() const = 0;
  virtual int CurrentProgressValue() const = 0;
  Event<float> OnProgressPercentsChanged;  // from 0 to 1
  Event<float> OnLevelLoadedWithProgressPercents;
};
void BindLevelProgress(Container& container);
