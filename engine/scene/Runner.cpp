#include "engine/scene/Runner.h"

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/RuntimeUtils.h"

namespace {

/// Neighbouring seeds would give the same play, one number later. 1 stays itself.
std::uint64_t Spread(std::uint64_t seed) {
  return 1 + (seed - 1) * 0xD1342543DE82EF95ull;
}

}  // namespace

class Runner::ScenesImpl final : public Scenes {
 public:
  explicit ScenesImpl(Runner& runner)
      : runner_(runner), persistent_("Persistent", runner.project_, runner.scheduler_, lastObjectId_) {
    persistent_.Start();
    active_ = std::make_unique<Scene>("", runner.project_, runner.scheduler_, lastObjectId_);
  }
  ~ScenesImpl() override { End(); }

  void End() {
    if (std::exchange(ended_, true)) return;
    EndActive();
    persistent_.EndOwnServices();
    runner_.project_.Dispose();
    persistent_.End();
  }

  void SetSource(SceneSource& source) {
    source_ = &source;
    descriptions_ = source.List();
  }
  void SetInstaller(std::string name, Installer installer) override {
    installers_[std::move(name)] = std::move(installer);
  }

  bool Has(std::string_view name) const override {
    return std::any_of(descriptions_.begin(), descriptions_.end(),
                       [&](const auto& scene) { return scene.name == name; });
  }
  Scene& Active() override { return *active_; }
  Scene& Persistent() override { return persistent_; }
  Container* ActiveServices() { return services_.get(); }

  void Load(std::string_view name) override {
    wanted_ = Find(name);
    ready_ = true;
  }
  void Load(int buildIndex) override {
    if (buildIndex < 0 || buildIndex >= static_cast<int>(descriptions_.size())) {
      RuntimeUtils::LogAndCrash(fmt::format("There is no scene with build index {}", buildIndex));
    }
    wanted_ = &descriptions_[static_cast<std::size_t>(buildIndex)];
    ready_ = true;
  }
  void LoadAsync(std::string_view name) override {
    wanted_ = Find(name);
    ready_ = false;
    runner_.workers_->Run([source = source_, scene = wanted_->name] { source->Prepare(scene); },
                          [this, asked = wanted_](std::exception_ptr) {
                            if (wanted_ == asked) ready_ = true;  // an error shows again when the scene is built
                          });
  }

  std::shared_ptr<const void> HoldActive() override { return hold_; }

  void ChangeWhenReady() {
    if (!wanted_ || !ready_ || hold_.use_count() > 1) return;
    const SceneSource::Description next = *std::exchange(wanted_, nullptr);
    EndActive();
    if (next.installer.empty()) {
      active_ = std::make_unique<Scene>(next.name, runner_.project_, runner_.scheduler_, lastObjectId_);
      source_->Fill(*active_);
    } else {
      const auto installer = installers_.find(next.installer);
      if (installer == installers_.end()) {
        RuntimeUtils::LogAndCrash(
            fmt::format("Scene {} asks for installer {}, which nobody has set", next.name, next.installer));
      }
      services_ = std::make_unique<Container>(next.name, &runner_.project_);
      active_ = std::make_unique<Scene>(next.name, *services_, runner_.scheduler_, lastObjectId_);
      services_->Instance(*active_);
      services_->Instance(active_->RoutineHost());
      source_->Fill(*active_);
      installer->second(*services_, *active_);
      services_->Start();
    }
    active_->Start();
    OnSceneLoaded.RaiseGuarded("OnSceneLoaded", *active_);
  }

 private:
  const SceneSource::Description* Find(std::string_view name) {
    const auto found =
        std::find_if(descriptions_.begin(), descriptions_.end(), [&](const auto& scene) { return scene.name == name; });
    if (found == descriptions_.end()) RuntimeUtils::LogAndCrash(fmt::format("There is no scene named {}", name));
    return &*found;
  }

  void EndActive() {
    active_->EndOwnServices();
    if (services_) services_->Dispose();
    active_->RoutineHost().StopAll();
    OnSceneEnding.RaiseGuarded("OnSceneEnding", *active_);
    active_->End();
    runner_.tweens_.EndScene();
    for (FrameSystem* system : runner_.systems_) Guarded("SceneEnded", [&] { system->SceneEnded(); });
    active_.reset();
    services_.reset();
  }

  Runner& runner_;
  SceneSource* source_ = nullptr;
  std::vector<SceneSource::Description> descriptions_;
  std::unordered_map<std::string, Installer> installers_;
  std::uint64_t lastObjectId_ = 0;
  Scene persistent_;
  std::unique_ptr<Container> services_;
  std::unique_ptr<Scene> active_;
  const SceneSource::Description* wanted_ = nullptr;
  bool ready_ = false;
  std::shared_ptr<const int> hold_ = std::make_shared<int>();
  bool ended_ = false;
};

Runner::Runner(Settings settings)
    : clock_(std::move(settings.time)),
      random_(Spread(settings.seed)),
      workers_(MakeWorkers()),
      scheduler_(clock_, *workers_),
      waitForWorkers_(settings.waitForWorkers),
      scenes_(std::make_unique<ScenesImpl>(*this)) {
  engine_.Instance(clock_);
  engine_.Instance(random_);
  engine_.Instance(tweens_);
  engine_.Instance(*workers_);
  engine_.Instance(scheduler_);
  engine_.Instance<Scenes>(*scenes_);
  engine_.Instance(*this);
  project_.Instance(scenes_->Persistent().RoutineHost());
}

Runner::~Runner() = default;

void Runner::End() {
  scenes_->End();
  workers_->Collect(true);  // what they still do may need services, which go next
}

void Runner::SetSceneSource(SceneSource& source) {
  scenes_->SetSource(source);
}

void Runner::PassTime(double seconds) {
  // What is under way at first is waited for in each frame. Later on hardly more than saves begin: waiting for the disk
  // each time would make a day last minutes.
  constexpr int promptFrames = 60 * 60, rareFrames = 60 * 1800;
  int passed = 0;
  for (double frames = seconds * Clock::TicksPerSecond / Clock::FrameTicks; frames > 1e-6; --frames) {
    clock_.BeginFrame();
    while (clock_.StepIsDue()) {
      clock_.BeginStep();
      clock_.EndStep();
    }
    project_.Tick();
    if (++passed <= promptFrames || passed % rareFrames == 0) workers_->Collect(waitForWorkers_);
    scheduler_.Run(RoutineScheduler::Pass::Frame);
    project_.LateTick();
  }
  workers_->Collect(waitForWorkers_);
}

void Runner::RunFrame(bool draw) {
  const auto eachSystem = [this](const char* pass, void (FrameSystem::*turn)()) {
    for (FrameSystem* system : systems_) Guarded(pass, [&] { (system->*turn)(); });
  };
  const auto eachContainer = [this](void (Container::*turn)()) {
    (project_.*turn)();
    if (Container* scene = scenes_->ActiveServices()) (scene->*turn)();
    scenes_->Persistent().TickOwnServices(turn);
    scenes_->Active().TickOwnServices(turn);
  };

  clock_.BeginFrame();
  eachSystem("Input", &FrameSystem::ReadInput);
  while (clock_.StepIsDue()) {
    clock_.BeginStep();
    eachContainer(&Container::FixedTick);
    eachSystem("Physics", &FrameSystem::StepPhysics);
    scheduler_.Run(RoutineScheduler::Pass::PhysicsStep);
    clock_.EndStep();
  }
  eachContainer(&Container::Tick);
  scenes_->Persistent().Update(++turn_);
  scenes_->Active().Update(turn_);
  Guarded("Tweens", [this] { tweens_.Advance(clock_); });
  Guarded("Workers", [this] { workers_->Collect(waitForWorkers_); });
  scheduler_.Run(RoutineScheduler::Pass::Frame);
  eachSystem("Animations", &FrameSystem::Animate);
  eachContainer(&Container::LateTick);
  scenes_->Persistent().AfterFrame(++turn_);
  scenes_->Active().AfterFrame(turn_);
  eachSystem("Layout", &FrameSystem::Layout);
  if (draw) eachSystem("Drawing", &FrameSystem::Draw);
  scheduler_.Run(RoutineScheduler::Pass::EndOfFrame);
  scenes_->Persistent().Sweep();
  scenes_->Active().Sweep();
  scenes_->ChangeWhenReady();
}
