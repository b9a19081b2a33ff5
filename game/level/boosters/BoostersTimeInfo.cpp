#include "game/level/boosters/BoostersTimeInfo.h"

#include <cmath>
#include <nlohmann/json.hpp>

#include "engine/base/EnumNames.h"
#include "engine/base/Log.h"
#include "game/basics/core/SavedData.h"
#include "game/level/boosters/BoostersProperties.h"

namespace {

class BoostersTimeInfoImpl final : public BoostersTimeInfo, public Initializable {
 public:
  BoostersTimeInfoImpl(BoostersProperties& properties, SavedData& saved) : properties_(properties), saved_(saved) {}

  void Initialize() override {
    const std::string saved = properties_.BoostersTimeData();
    if (!saved.empty()) {
      try {
        Read(nlohmann::json::parse(saved));
      } catch (const std::exception& error) {
        LogWarning("The running boosters cannot be read: {}", error.what());
      }
    }
    subscriptions_.On(saved_.OnSaving, this, &BoostersTimeInfoImpl::Write);
  }

  const std::vector<BoosterTimeData>& BoosterTimeInfos() const override { return records_; }
  void Begin(BoosterType type, float seconds) override {
    if (!Find(type)) records_.push_back({type, seconds});
  }
  void ChangeSeconds(BoosterType type, float seconds) override {
    if (BoosterTimeData* record = Find(type)) record->Seconds = seconds;
  }
  void Save() override { saved_.SaveSoon(); }
  void Remove(BoosterType type) override {
    std::erase_if(records_, [type](const BoosterTimeData& record) { return record.BoosterType == type; });
    Save();
  }
  void ClearData() override {
    records_.clear();
    Save();
  }

 private:
  /// How much time is left is known at any moment, and so in every save.
  void Write() {
    nlohmann::ordered_json list = nlohmann::ordered_json::array();
    for (const BoosterTimeData& record : records_) {
      list.push_back({{"BoosterType", static_cast<int>(record.BoosterType)}, {"Seconds", record.Seconds}});
    }
    properties_.BoostersTimeData.Set(nlohmann::ordered_json{{"boosterTimeDatas", list}}.dump());
  }

  BoosterTimeData* Find(BoosterType type) {
    for (BoosterTimeData& record : records_) {
      if (record.BoosterType == type) return &record;
    }
    return nullptr;
  }

  /// Records that cannot be, and second ones of a type, are left out.
  void Read(const nlohmann::json& json) {
    for (const nlohmann::json& entry : json.at("boosterTimeDatas")) {
      if (!entry.is_object() || !entry.value("BoosterType", nlohmann::json()).is_number_integer() ||
          !entry.value("Seconds", nlohmann::json()).is_number()) {
        LogWarning("A saved booster is left out: {}", entry.dump());
        continue;
      }
      const auto type = static_cast<BoosterType>(entry.value("BoosterType", -1));
      const float seconds = entry.value("Seconds", 0.f);
      const bool isCarPart = type == BoosterType::ArchPart || type == BoosterType::PipePart;
      if (EnumName(type).empty() || isCarPart || !std::isfinite(seconds) || Find(type)) {
        LogWarning("A saved booster is left out: {}", entry.dump());
      } else {
        records_.push_back({type, seconds});
      }
    }
  }

  BoostersProperties& properties_;
  SavedData& saved_;
  std::vector<BoosterTimeData> records_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindBoostersTimeInfo(Container& container) {
  container.Single<BoostersTimeInfoImpl>().As<BoostersTimeInfo>();
}
