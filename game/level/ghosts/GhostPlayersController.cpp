#include "game/level/ghosts/GhostPlayersController.h"

#include "engine/base/Random.h"
#include "game/basics/core/StartOptions.h"
#include "game/basics/services/RemoteConfig.h"

namespace {

class GhostPlayersControllerImpl final : public GhostPlayersController, public Initializable, public Tickable {
 public:
  GhostPlayersControllerImpl(StartOptions& start, RemoteConfig& config, Random& random,
                             Factory<GhostPlayerController>& controllers,
                             Factory<GhostPlayerStateMachine, GhostPlayerController&>& lives)
      : start_(start), config_(config), random_(random), controllers_(controllers), lives_(lives) {}

  void Initialize() override {
    if (start_.ghosts) CreateBots();
  }

  void CreateBots() override {
    if (std::exchange(botsCreated_, true)) return;
    const int most = config_.BotsCount();
    for (int count = random_.Range(std::max(most - 2, 0), most + 1); count > 0; --count) {
      auto controller = controllers_.Create();
      auto life = lives_.Create(*controller);
      ghosts_.push_back({std::move(controller), std::move(life)});
    }
  }
  void DestroyBots() override {
    for (const Ghost& ghost : ghosts_) {
      ghost.life->Stop();
      ghost.controller->Disable();
    }
    ghosts_.clear();
  }
  const std::vector<Ghost>& Ghosts() const override { return ghosts_; }

  void Tick() override {
    for (const Ghost& ghost : ghosts_) ghost.life->Tick();
  }

 private:
  StartOptions& start_;
  RemoteConfig& config_;
  Random& random_;
  Factory<GhostPlayerController>& controllers_;
  Factory<GhostPlayerStateMachine, GhostPlayerController&>& lives_;
  std::vector<Ghost> ghosts_;
  bool botsCreated_ = false;
};

}  // namespace

void BindGhostPlayersController(Container& container) {
  container.Single<GhostPlayersControllerImpl>().As<GhostPlayersController>();
}
