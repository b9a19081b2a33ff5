#include "game/field/LevelRestoration.h"

#include "engine/physics/Collider.h"
#include "engine/scene/SceneObject.h"
#include "engine/view/MeshRenderer.h"
#include "game/collecting/CollectableHandler.h"
#include "game/core/Figures.h"
#include "game/core/RoutineHosts.h"
#include "game/core/SavedData.h"
#include "game/cubes/CubeHandler.h"
#include "game/cubes/CubesTypeChanger.h"
#include "game/cubes/PaletteHandler.h"
#include "game/field/LevelMapGenerator.h"
#include "game/field/LevelProgress.h"
#include "game/field/LevelProgressController.h"
#include "game/field/LevelStateHandler.h"
#include "game/materials/ObjectPooling.h"
#include "game/vehicle/BladeView.h"
#include "game/vehicle/Car.h"
#include "platform/Analytics.h"
#include "platform/CrashReporter.h"

namespace {

constexpr float LyingHeight = 0.2625f;  // of a collectable's middle
constexpr int Materials = 4;            // a level has no more
constexpr int ObjectsInAStep = 2000;
constexpr int MostInTrunk = 10'000;  // a damaged count must not fill the memory

constexpr InLevelObjectType SavedKinds[] = {
    InLevelObjectType::Palette4096, InLevelObjectType::Palette1024,     InLevelObjectType::Palette256,
    InLevelObjectType::Palette64,   InLevelObjectType::Palette16,       InLevelObjectType::Palette4,
    InLevelObjectType::Cube,        InLevelObjectType::CollectableCube,
};

/// What a worker has read.
struct CubeRestoredLevel {
  std::vector<LevelObjectProperties> objects[std::size(SavedKinds)];
  LevelObjectProperties character;
  std::map<std::string, int> collected;
  std::string error;
};

class LevelRestorationImpl final : public LevelRestoration, public FigureSource, public Initializable {
 public:
  LevelRestorationImpl(WaitingView& waiting, LevelMapGenerator& level, LevelStateHandler& state, SavedData& saved,
                       PaletteHandler& palettes, ObjectPooling& pools, CubesTypeChanger& types,
                       CollectableHandler& trunk, CubeHandler& cubes, CubesCounter& counter, LevelProgress& progress,
                       CollectableCubeProgress& collectables, LevelProgressController& stars, CarProxy& car,
                       BladesParent& blades, Analytics& analytics, CrashReporter& reporter)
      : waiting_(waiting),
        level_(level),
        state_(state),
        saved_(saved),
        palettes_(palettes),
        pools_(pools),
        types_(types),
        trunk_(trunk),
        cubes_(cubes),
        counter_(counter),
        progress_(progress),
        collectables_(collectables),
        stars_(stars),
        car_(car),
        blades_(blades),
        analytics_(analytics),
        reporter_(reporter) {}

  void Initialize() override {
    if (level_.GetLoadedLevelType() == LoadedLevelType::Restored) {
      waiting_.StartRoutine(Restore());
    } else {
      SplitBlocks();
      Stand();
    }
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

  /// Blades split blocks of 1,024 cubes and less.
  void SplitBlocks() {
    for (SceneObject* block : WholeBlocks()) {
      palettes_.Change4096On1024(*block);
      block->Destroy();
    }
  }
  std::vector<SceneObject*> WholeBlocks() const {
    std::vector<SceneObject*> blocks;
    for (SceneObject& part : level_.Level().Children()) {
      for (SceneObject& cubes : part.Children()) {
        if (cubes.Tag() == "Palette4096") blocks.push_back(&cubes);
      }
    }
    return blocks;
  }

  Routine Restore() {
    const auto record = std::make_shared<CubeRestoredLevel>();
    std::function<void()> read = [this, record] { Read(*record); };
    co_await Worker(read);
    if (record->error.empty()) {
      co_await Rebuild(record);
    } else {
      reporter_.Report(
          fmt::format("Loading state encountered an error with state: Faulted\nException: {}", record->error));
      for (const char* file : {"json1024.json", "json256.json", "json64.json", "json16.json", "json4.json",
                               "json-cubes.json", "json-collectable-positions.json", "json-collected-cubes.json"}) {
        saved_.SetLevelFileAside(file);
      }
      SplitBlocks();
      stars_.RestoreLevelProgress();
    }
    Stand();
    OnLevelRestoredEvent.Raise();
  }

  void Read(CubeRestoredLevel& record) {
    try {
      for (std::size_t i = 0; i < std::size(SavedKinds); ++i) record.objects[i] = state_.AcquireState(SavedKinds[i]);
      record.character = state_.AcquireStateForCharacter();
      record.collected = state_.AcquireStateForCollectedAmount();
    } catch (const std::exception& error) {
      record.error = error.what();
    }
  }

  /// In steps, so that the splash goes on. The blades stay away until everything is counted.
  Routine Rebuild(std::shared_ptr<const CubeRestoredLevel> saved) {
    const CubeRestoredLevel& record = *saved;
    blades_.Object().SetActive(false);
    const LevelObjectProperties& pose = record.character;
    car_.Transform().SetWorldPose({glm::vec3(pose.x, 0, pose.z) / 1000.f, glm::normalize(pose.q), glm::vec3(1)});
    const int inTrunk = FillTrunk(record.collected);
    for (SceneObject* block : WholeBlocks()) block->Destroy();

    int remaining = 0, placed = 0;
    for (const LevelObjectProperties& block : record.objects[0]) {
      palettes_.Change4096On1024(Checked(block));
      remaining += 4096;
    }
    for (std::size_t i = 1; i <= 6; ++i) {
      for (const LevelObjectProperties& object : record.objects[i]) {
        SceneObject& palette = pools_.AcquireObject(SavedKinds[i]);
        Place(palette, SavedKinds[i], Checked(object), 0);
        palette.SetActive(true);
        remaining += 4096 >> (2 * i);
        if (++placed % ObjectsInAStep == 0) co_await NextFrame();
      }
    }
    for (const LevelObjectProperties& object : record.objects[7]) {
      const int power = Checked(object).d;
      SceneObject& cube = types_.GetCollectableCubeByPower(power, types_.GetCollectableCubeInLevelObjectType(power),
                                                           nullptr, false, false);
      Place(cube, InLevelObjectType::CollectableCube, Checked(object), LyingHeight);
      cube.Get<BoxCollider>()->SetEnabled(true);  // it stays where it is when it is switched on
      cube.Get<MeshRenderer>()->SetStands(true);
      if (++placed % ObjectsInAStep == 0) co_await NextFrame();
    }
    blades_.Object().SetActive(true);

    const int lying = static_cast<int>(record.objects[7].size());
    const int cut = std::max(0, progress_.MaxProgressValue() - remaining);
    cubes_.GoOnFrom(cut, lying + inTrunk + collectables_.SoldCubeCount());
    counter_.NotifyCubeCountChanged(cut);
    stars_.RestoreLevelProgress();
    const auto count = [&](std::size_t kind) { return std::to_string(record.objects[kind].size()); };
    analytics_.LogEvent("Level Restored", {{"Palettes 1024", count(1)},
                                           {"Palettes 256", count(2)},
                                           {"Palettes 64", count(3)},
                                           {"Palettes 16", count(4)},
                                           {"Palettes 4", count(5)},
                                           {"Cubes", count(6)},
                                           {"Collectable Cubes", count(7)},
                                           {"Collected Cubes", std::to_string(inTrunk)}});
  }

  /// Its material must be one of the level's.
  static LevelObjectProperties Checked(LevelObjectProperties record) {
    record.d = std::clamp(record.d, 0, Materials - 1);
    return record;
  }

  int FillTrunk(const std::map<std::string, int>& collected) {
    int sum = 0;
    for (int power = 0; power < Materials; ++power) {
      const auto found = collected.find(std::to_string(power));
      if (found == collected.end()) continue;
      for (int left = std::min(found->second, MostInTrunk - sum); left > 0; --left, ++sum) {
        SceneObject& cube = types_.GetCollectableCubeByPower(power, types_.GetCollectableCubeInLevelObjectType(power),
                                                             nullptr, false, false);
        cube.SetPosition(car_.Trunk().Position());
        trunk_.OnForceCubeToBeCollected(cube);
      }
    }
    return sum;
  }

  void Place(SceneObject& object, InLevelObjectType kind, const LevelObjectProperties& record, float height) {
    const glm::vec3 position(static_cast<float>(record.x) / 1000, height, static_cast<float>(record.z) / 1000);
    object.SetPosition(position);
    object.SetLocalRotation(glm::length(record.q) > 0.1f ? glm::normalize(record.q) : glm::quat(1, 0, 0, 0));
    if (kind != InLevelObjectType::CollectableCube) types_.ApplyCorrectTypeByPower(object, kind, record.d);
    state_.UpdatePosition(object.Id(), kind, position, object.LocalRotation(), record.d);
  }

  WaitingView& waiting_;
  LevelMapGenerator& level_;
  LevelStateHandler& state_;
  SavedData& saved_;
  PaletteHandler& palettes_;
  ObjectPooling& pools_;
  CubesTypeChanger& types_;
  CollectableHandler& trunk_;
  CubeHandler& cubes_;
  CubesCounter& counter_;
  LevelProgress& progress_;
  CollectableCubeProgress& collectables_;
  LevelProgressController& stars_;
  CarProxy& car_;
  BladesParent& blades_;
  Analytics& analytics_;
  CrashReporter& reporter_;
  bool stands_ = false;
};

}  // namespace

void BindLevelRestoration(Container& container) {
  container.Single<LevelRestorationImpl>().As<LevelRestoration, FigureSource>();
}
