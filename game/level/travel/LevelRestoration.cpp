#include "game/level/travel/LevelRestoration.h"

#include <atomic>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/view/MeshRenderer.h"
#include "game/basics/core/Figures.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/level/collecting/CollectableHandler.h"
#include "game/level/field/FieldKind.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/field/LevelProgress.h"
#include "game/level/field/LevelStateHandler.h"
#include "game/level/field/LevelsStatistics.h"
#include "game/level/ground/Car.h"
#include "game/level/selling/CollectableCubeProgress.h"
#include "game/level/travel/LevelProgressController.h"
#include "game/level/vehicle/BladeView.h"

namespace {

constexpr float BesideParts = 5;  // units from the level's parts to its walls and to the bridge, and a little more
constexpr int CollectablesInAStep = 2000;
constexpr int MostCollectables = 10'000;  // in the trunk or on the field: a damaged count must not fill the memory

/// What a worker has read.
struct RestoredLevel {
  LevelObjectProperties character = OnTheIsland;
  std::map<std::string, int> collected;
  std::vector<LevelObjectProperties> lying;
  bool isWhole = true;  // but for the character
  std::vector<DamagedLevelFile> damaged;
  std::atomic<bool> isRead = false;
};

class LevelRestorationImpl final : public LevelRestoration,
                                   public FigureSource,
                                   public Initializable,
                                   public Disposable {
 public:
  LevelRestorationImpl(WaitingView& waiting, LevelMapGenerator& level, LevelStateHandler& state,
                       CollectableHandler& trunk, LevelProgressController& stars, CarProxy& car, BladesParent& blades,
                       LevelProgress& field, CollectableCubeProgress& cubes)
      : waiting_(waiting),
        level_(level),
        state_(state),
        trunk_(trunk),
        stars_(stars),
        car_(car),
        blades_(blades),
        field_(field),
        cubes_(cubes) {}

  void Initialize() override {
    if (level_.GetLoadedLevelType() == LoadedLevelType::Restored) {
      waiting_.StartRoutine(Restore());
    } else {
      level_.Kind().BeginAnew();
      Stand();
    }
  }
  void Dispose() override {
    if (reading_) reading_->isRead.wait(false);  // the worker uses services of this scene
  }
  std::optional<double> Figure(std::string_view name) const override {
    if (name == "level.stands") return stands_;
    return std::nullopt;
  }

 private:
  void Stand() {
    stands_ = true;
    state_.LevelStands();
  }

  Routine Restore() {
    const auto record = std::make_shared<RestoredLevel>();
    reading_ = record;
    std::function<void()> read = [this, record] {
      const struct Guard {
        RestoredLevel& level;
        ~Guard() {
          level.isRead = true;
          level.isRead.notify_all();
        }
      } tells{*record};  // whoever waits for the end, also after an error
      Read(*record);
    };
    co_await Worker(read);
    reading_ = nullptr;
    for (const DamagedLevelFile& file : record->damaged) state_.SetFileAside(file.file, file.what());

    blades_.Object().SetActive(false);  // they stay away until everything is counted
    if (record->isWhole) {
      PlaceVehicle(record->character);
      RestoredCollectables collectables;
      if (level_.Kind().HasPooledCollectables()) {
        collectables = {static_cast<int>(record->lying.size()), FillTrunk(record->collected)};
      }
      co_await level_.Kind().Restore(collectables);
      if (level_.Kind().HasPooledCollectables()) ExpectNoMoreThanThereAre(collectables);
      co_await PutBack(record);
      if (level_.GetLevelType() == LevelType::Sand) OnSandLevelRestored.Raise(collectables.lying);
      if (level_.GetLevelType() == LevelType::Scraping) OnScrapingLevelRestored.Raise(0);
    } else {
      level_.Kind().BeginAnew();
    }
    blades_.Object().SetActive(true);
    stars_.RestoreLevelProgress();
    Stand();
    OnLevelRestoredEvent.Raise();
  }

  /// A level that is cut already ends with the cubes that it left, though it would leave more by the pace of today.
  void ExpectNoMoreThanThereAre(RestoredCollectables collectables) {
    if (field_.CurrentProgressValue() < field_.MaxProgressValue()) return;
    const int all = collectables.lying + collectables.inTrunk + cubes_.SoldCubeCount();
    cubes_.SetAllCollectableCubesCount(std::min(all, cubes_.AllCollectableCubeCount()));
  }

  /// The vehicle's place is worth less than the field: without it, it stands on the island.
  void Read(RestoredLevel& record) {
    try {
      record.character = state_.AcquireStateForCharacter();
    } catch (const DamagedLevelFile& error) {
      record.damaged.push_back(error);
    }
    try {
      if (level_.Kind().HasPooledCollectables()) {
        record.collected = state_.AcquireStateForCollectedAmount();
        record.lying = state_.AcquireState(InLevelObjectType::CollectableCube);
        if (record.lying.size() > MostCollectables) record.lying.resize(MostCollectables);
      }
      level_.Kind().Read();
    } catch (const DamagedLevelFile& error) {
      record.damaged.push_back(error);
      record.isWhole = false;
    }
  }

  bool IsOnField(glm::vec3 position) const {
    return glm::distance(position, level_.NearestPlace(position)) < BesideParts;
  }
  void PlaceVehicle(LevelObjectProperties record) {
    if (!IsOnField(PlaceOf(record))) record = OnTheIsland;
    car_.Transform().SetWorldPose({PlaceOf(record), RotationOf(record), glm::vec3(1)});
  }

  int FillTrunk(const std::map<std::string, int>& collected) {
    int sum = 0;
    for (int materialIndex = 0; materialIndex < LevelStatistics::MostTypes; ++materialIndex) {
      const auto found = collected.find(std::to_string(materialIndex));
      if (found == collected.end()) continue;
      for (int left = std::min(found->second, MostCollectables - sum); left > 0; --left, ++sum) {
        trunk_.OnForceCubeToBeCollected(level_.Kind().AcquireCollectable(materialIndex, nullptr, false, false));
      }
    }
    return sum;
  }

  Routine PutBack(std::shared_ptr<const RestoredLevel> record) {
    int placed = 0;
    for (const LevelObjectProperties& lying : record->lying) {
      const int materialIndex = std::clamp(lying.d, 0, LevelStatistics::MostTypes - 1);
      glm::vec3 position = PlaceOf(lying);
      if (!IsOnField(position)) position = level_.NearestPlace(position);
      position.y = level_.Kind().HeightAt({position.x, position.z}) + Body::LooseHeight;
      const float before = static_cast<float>(lying.y) / 1000;  // a little higher on a slope, or far up in its flight
      if (std::abs(before - position.y) < Body::LooseHeight / 2) position.y = before;
      const bool maySink = Body::IsRaised(position);
      SceneObject& cube = level_.Kind().AcquireCollectable(materialIndex, nullptr, maySink, false);
      cube.SetPosition(position);
      cube.SetLocalRotation(RotationOf(lying));
      state_.UpdatePosition(cube.Id(), InLevelObjectType::CollectableCube, position, cube.LocalRotation(),
                            materialIndex);
      cube.Get<BoxCollider>()->SetEnabled(true);  // it stays where it is when it is switched on
      maySink ? cube.Get<Body>()->FallAsleep() : cube.Get<MeshRenderer>()->SetStands(true);
      if (++placed % CollectablesInAStep == 0) co_await NextFrame();
    }
  }
  static glm::vec3 PlaceOf(const LevelObjectProperties& record) { return glm::vec3(record.x, 0, record.z) / 1000.f; }
  static glm::quat RotationOf(const LevelObjectProperties& record) {
    const float length = glm::length(record.q);
    if (length < 0.1f) return {1, 0, 0, 0};
    return std::abs(length - 1) < 1e-4f ? record.q : record.q / length;
  }

  WaitingView& waiting_;
  LevelMapGenerator& level_;
  LevelStateHandler& state_;
  CollectableHandler& trunk_;
  LevelProgressController& stars_;
  CarProxy& car_;
  BladesParent& blades_;
  LevelProgress& field_;
  CollectableCubeProgress& cubes_;
  std::shared_ptr<RestoredLevel> reading_;
  bool stands_ = false;
};

}  // namespace

void BindLevelRestoration(Container& container) {
  container.Single<LevelRestorationImpl>().As<LevelRestoration, FigureSource>();
}
