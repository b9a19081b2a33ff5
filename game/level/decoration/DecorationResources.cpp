#include "game/level/decoration/DecorationResources.h"

#include <fmt/format.h>

#include <array>
#include <charconv>
#include <map>

#include "engine/base/Log.h"
#include "engine/content/Content.h"
#include "game/basics/core/RoutineHosts.h"
#include "game/level/field/LevelMapGenerator.h"
#include "game/level/field/LevelsStatistics.h"
#include "platform/Bundles.h"

namespace {

constexpr int LocalLevelsCount = 3;                             // places that come with the game
constexpr double FirstRetrySeconds = 2, LastRetrySeconds = 64;  // each wait is twice the one before

struct PlaceRow {
  int level = 0;  // number in the template's name
  PlaceNumber place;
  FIELDS(level, place)
};

class DecorationLevelMatchImpl final : public DecorationLevelMatch {
 public:
  explicit DecorationLevelMatchImpl(Content& content) {
    for (const PlaceRow& row : content.Table<PlaceRow>("decorations")) places_[row.level] = row.place.value;
    ContentFaults faults;
    for (int i = 0; i < LevelTemplateCount; ++i) {
      const std::string level = NameOfLevelTemplate(i);
      if (!Find(level)) faults.Add("tables/decorations.txt", 1, fmt::format("{} has no place to build", level));
    }
    faults.Throw();
  }
  int PlaceOf(std::string_view levelName) const override {
    const int* place = Find(levelName);
    if (!place) throw std::out_of_range(fmt::format("{} has no place to build", levelName));
    return *place;
  }
  int PlaceOn(int levelIndex) const override { return PlaceOf(NameOfLevelTemplate(GetLevelTemplateIndex(levelIndex))); }

 private:
  const int* Find(std::string_view levelName) const {
    const std::string_view digits = levelName.substr(std::min(levelName.find_first_of("123456789"), levelName.size()));
    int number = 0;
    std::from_chars(digits.data(), digits.data() + digits.size(), number);
    const auto found = places_.find(number);
    return found == places_.end() ? nullptr : &found->second;
  }

  std::map<int, int> places_;
};

class DecorationResourcesLevelLoadImpl final : public DecorationResourcesLevelLoad {
 public:
  DecorationResourcesLevelLoadImpl(Bundles& bundles, LevelMapGenerator& level, DecorationLevelMatch& places)
      : bundles_(bundles), level_(level), places_(places) {}

  const TemplateName& DecorationTemplate() const override { return assets_[0]; }
  const TemplateName& DecorationGroundMaterial() const override { return assets_[1]; }
  const TemplateName& BoxTemplate() const override { return assets_[2]; }

  Routine CheckCurrentLevelCached(bool* cached) override {
    *cached = true;
    for (const std::string& address : Addresses()) {
      const Answer<long> size = bundles_.DownloadSize(address);
      co_await Until([&size] { return size.IsThere(); });
      if (size.HasFailed() || size.Value() != 0) *cached = false;
    }
  }
  Routine StartLoad(bool* loaded) override {
    *loaded = true;
    const std::array<std::string, 3> addresses = Addresses();
    std::array<Answer<TemplateName>, 3> answers;
    for (std::size_t i = 0; i < addresses.size(); ++i) answers[i] = bundles_.LoadTemplate(addresses[i]);
    for (std::size_t i = 0; i < addresses.size(); ++i) {
      const Answer<TemplateName>& answer = answers[i];
      co_await Until([&answer] { return answer.IsThere(); });
      if (answer.HasFailed()) {
        LogError("{}", answer.Error());
        *loaded = false;
      } else {
        assets_[i] = answer.Value();
      }
    }
  }

 private:
  std::array<std::string, 3> Addresses() const {
    const int place = places_.PlaceOf(level_.Level().Name());
    return {fmt::format("Decor{}", place), fmt::format("DecorGround{}Material", place), "BoxPrefab"};
  }

  Bundles& bundles_;
  LevelMapGenerator& level_;
  DecorationLevelMatch& places_;
  std::array<TemplateName, 3> assets_;
};

class DecorationResourcesRemotePartLoadIml final : public DecorationResourcesRemotePartLoad {
 public:
  DecorationResourcesRemotePartLoadIml(Bundles& bundles, WaitingView& waiting) : bundles_(bundles), waiting_(waiting) {}

  bool IsRemoteLoaded() const override { return isLoaded_; }
  void LoadRemoteAssets() override { waiting_.StartRoutine(Load()); }

 private:
  Routine Load() {
    const Answer<bool> answer = bundles_.Download("CheckDownload");
    co_await Until([&answer] { return answer.IsThere(); });
    isLoaded_ = !answer.HasFailed();
    OnLoadedEvent.Raise(isLoaded_);
  }

  Bundles& bundles_;
  WaitingView& waiting_;
  bool isLoaded_ = false;
};

class DecorationResourcesStateImpl final : public DecorationResourcesState, public Initializable {
 public:
  DecorationResourcesStateImpl(DecorationResourcesRemotePartLoad& remote, DecorationResourcesLevelLoad& level,
                               WaitingView& waiting)
      : remote_(remote), level_(level), waiting_(waiting) {}

  void Initialize() override {
    subscriptions_.On(remote_.OnLoadedEvent, [this](bool success) {
      if (!success) {
        waiting_.StartRoutine(Retry());
      } else if (!isCurrentCached_) {
        waiting_.StartRoutine(Check());
      }
    });
    waiting_.StartRoutine(Check());
    remote_.LoadRemoteAssets();
  }
  bool IsCurrentLevelCached() const override { return isCurrentCached_; }
  bool IsLevelCached(int place) const override { return place <= LocalLevelsCount || remote_.IsRemoteLoaded(); }

 private:
  Routine Check() {
    bool cached = false;
    co_await level_.CheckCurrentLevelCached(&cached);
    isCurrentCached_ = cached;
  }
  Routine Retry() {
    const double wait = retrySeconds_;
    retrySeconds_ = std::min(2 * wait, LastRetrySeconds);
    co_await Seconds(wait);
    remote_.LoadRemoteAssets();
  }

  DecorationResourcesRemotePartLoad& remote_;
  DecorationResourcesLevelLoad& level_;
  WaitingView& waiting_;
  bool isCurrentCached_ = false;
  double retrySeconds_ = FirstRetrySeconds;
  Subscriptions subscriptions_;
};

}  // namespace

void BindDecorationLevelMatch(Container& container) {
  container.Single<DecorationLevelMatchImpl>().As<DecorationLevelMatch>();
}
void BindDecorationResourcesLevelLoad(Container& container) {
  container.Single<DecorationResourcesLevelLoadImpl>().As<DecorationResourcesLevelLoad>();
}
void BindDecorationResourcesRemotePartLoad(Container& container) {
  container.Single<DecorationResourcesRemotePartLoadIml>().As<DecorationResourcesRemotePartLoad>();
}
void BindDecorationResourcesState(Container& container) {
  container.Single<DecorationResourcesStateImpl>().As<DecorationResourcesState>();
}
