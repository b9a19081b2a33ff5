#include "game/level/selling/DollarHandler.h"

#include <fmt/format.h>

#include <array>

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/content/Content.h"
#include "engine/scene/Flights.h"
#include "engine/scene/Scene.h"
#include "engine/ui/WorldLabel.h"
#include "game/level/island/IslandTriggers.h"
#include "game/level/looks/FlyingCubes.h"

namespace {

constexpr int Labels = 128;
constexpr std::array Sums{5, 10, 25, 50, 75};
constexpr float SumHeight = 2.75f;
constexpr glm::vec3 BesideShredder{1.5f, SumHeight, 0};
constexpr float RiseSeconds = 1 / 4.8f;
constexpr float RestSeconds = 0.1f;  // up there, before it vanishes

class DollarHandlerImpl final : public DollarHandler, public Initializable, public Tickable {
 public:
  DollarHandlerImpl(Clock& clock, Random& random, Scene& scene, Content& content, FlyingCubes& flying,
                    SellBuildingCollider& sellZone)
      : clock_(clock),
        random_(random),
        scene_(scene),
        content_(content),
        flying_(flying),
        sellZone_(sellZone),
        gold_(content.FindColour("coin")) {}

  void Initialize() override {
    SceneObject& parent = scene_.Create("Dollars");
    parent.SetPosition(sellZone_.shredPoint->Position() * glm::vec3(1, 0, 1));
    idle_.reserve(Labels);
    for (int i = 0; i < Labels; ++i) idle_.push_back(&content_.Create({"island/dollarSign"}, parent));
  }
  void Tick() override { flights_.Advance(clock_.DeltaTime()); }

  void PlayParticles(glm::vec3 position) override { flying_.Chips(gold_, position, {0, 7, -3}, 2); }
  void CreateDollarWithParticles(glm::vec3 position) override {
    PlayParticles(position);
    if (SceneObject* label = Take(AnySum())) {
      label->SetLocalPosition(BesideShredder);
      Rise(*label);
    }
  }
  void CreateDollar(const SceneObject& place) override { CreateDollar(place.Position(), AnySum()); }
  void CreateDollar(glm::vec3 position, int sum) override {
    if (SceneObject* label = Take(sum)) {
      label->SetPosition({position.x, SumHeight, position.z});
      Rise(*label);
    }
  }

 private:
  int AnySum() { return Sums[static_cast<std::size_t>(random_.Range(0, static_cast<int>(Sums.size())))]; }

  SceneObject* Take(int sum) {
    if (idle_.empty()) return nullptr;
    SceneObject* label = idle_.back();
    idle_.pop_back();
    label->Get<WorldLabel>()->SetText(fmt::format("+{}$", sum));
    label->SetActive(true);
    return label;
  }
  void Rise(SceneObject& label) {
    label.SetPosition(label.Position() + glm::vec3(random_.Range(-0.5f, 0.5f), 0, 0));
    Flight flight{label, RiseSeconds, label.Position() + glm::vec3(0, random_.Range(7.f, 12.f), 0)};
    flight.arc = 1;
    flight.smooth = false;
    flight.onLanding = [this](SceneObject& landed) { Rest(landed); };
    flights_.Start(std::move(flight));
  }
  void Rest(SceneObject& label) {
    Flight flight{label, RestSeconds, label.Position()};
    flight.onLanding = [this](SceneObject& rested) {
      rested.SetActive(false);
      idle_.push_back(&rested);
    };
    flights_.Start(std::move(flight));
  }

  Clock& clock_;
  Random& random_;
  Scene& scene_;
  Content& content_;
  FlyingCubes& flying_;
  SellBuildingCollider& sellZone_;
  Colour gold_;
  std::vector<SceneObject*> idle_;
  Flights flights_;
};

}  // namespace

void BindDollarHandler(Container& container) {
  container.Single<DollarHandlerImpl>().As<DollarHandler>();
}
