#include "game/level/field/LevelTypeSequence.h"

#include "game/basics/core/StartOptions.h"
#include "game/basics/services/RemoteConfig.h"

namespace {

std::vector<LevelType> TypesOf(LevelSequenceType sequence) {
  using enum LevelType;
  switch (sequence) {
    case LevelSequenceType::Roll:
      return {Roll};
    case LevelSequenceType::Cube:
      return {Cube};
    case LevelSequenceType::RollCube:
      return {Roll, Cube};
    case LevelSequenceType::CubesRolls:
      return {Cube, Roll};
    case LevelSequenceType::RollCubeSand:
      return {Roll, Cube, Sand};
    case LevelSequenceType::SandRollCube:
      return {Sand, Roll, Cube};
    case LevelSequenceType::Sand:
      return {Sand};
    case LevelSequenceType::RollSandCube:
      return {Roll, Sand, Cube};
    case LevelSequenceType::ScrapingSandRollCube:
      return {Scraping, Sand, Roll, Cube};
    case LevelSequenceType::RollSandCubeScraping:
      return {Roll, Sand, Cube, Scraping};
  }
  throw std::out_of_range("LevelSequenceType");
}

class LevelTypeSequenceImpl final : public LevelTypeSequence {
 public:
  LevelTypeSequenceImpl(RemoteConfig& config, StartOptions& start)
      : types_(TypesOf(start.kinds.value_or(config.LevelSequenceType()))) {}
  const std::vector<LevelType>& CurrentLevelTypes() const override { return types_; }

 private:
  std::vector<LevelType> types_;
};

}  // namespace

void BindLevelTypeSequence(Container& container) {
  container.Single<LevelTypeSequenceImpl>().As<LevelTypeSequence>();
}
