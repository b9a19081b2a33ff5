#include "game/wardrobe/garage/LentParts.h"

#include "game/level/boosters/BoostersList.h"
#include "game/wardrobe/garage/GarageDatabase.h"
#include "game/wardrobe/garage/GarageSettings.h"
#include "game/wardrobe/garage/PartsTimeInfo.h"

namespace {

class LentPartsImpl final : public LentParts, public Initializable {
 public:
  LentPartsImpl(PartsTimeInfo& records, BoostersListController& list, GarageDatabase& garage, GarageSettings& settings)
      : records_(records), list_(list), garage_(garage), settings_(settings) {}

  void Initialize() override {
    for (const PartTimeData& record : records_.PartTimeInfo()) {
      Begin(record.BoosterType == BoosterType::ArchPart ? CarPartType::Arch : CarPartType::Pipe, record.Seconds);
    }
  }

  void Lend(CarPartType type, int index) override {
    records_.CreateBoosterTimeData(BoosterOf(type), garage_.GetCost(type, index), settings_.secondsOfUse, index);
    Begin(type, settings_.secondsOfUse);
  }

 private:
  void Begin(CarPartType type, float seconds) {
    Booster& booster = type == CarPartType::Arch ? arch_ : pipe_;
    booster.SetTime(seconds);
    subscriptions_.On(booster.OnSecondsChanged,
                      [this, &booster](float left) { records_.ChangeSeconds(booster.CurrentType(), left); });
    subscriptions_.On(booster.TimeEndBoosterEvent, [this, type](Booster& ended) { End(type, ended); });
    list_.AddCarPart(booster);
    booster.StartBooster();
  }

  void End(CarPartType type, Booster& booster) {
    const int index = records_.TryGetBoosterTimeData(booster.CurrentType())->Index;
    records_.Remove(booster.CurrentType());
    list_.RemoveTimeBooster(booster);
    booster.Deactivate();
    OnEnded.Raise(type, index);
  }

  PartsTimeInfo& records_;
  BoostersListController& list_;
  GarageDatabase& garage_;
  GarageSettings& settings_;
  Booster arch_{BoosterType::ArchPart, 0, 0}, pipe_{BoosterType::PipePart, 0, 0};
  Subscriptions subscriptions_;
};

}  // namespace

void BindLentParts(Container& container) {
  container.Single<LentPartsImpl>().As<LentParts>();
}
