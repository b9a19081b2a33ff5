#include "game/level/looks/FlyingCubes.h"

#include "engine/base/Clock.h"
#include "engine/base/Random.h"
#include "engine/physics/PhysicsWorld.h"
#include "game/level/looks/CubesTypeController.h"

namespace {

constexpr float FlyPeriod = 1.5f;  // seconds
constexpr float ChipPeriod = 0.7f;
constexpr float StartScale = 1.5f;    // a cube in the air is seen as larger and brighter
constexpr float ShrinksFrom = 0.75f;  // share of its flight
constexpr float ChipSize = 0.3f;      // of a cube
constexpr std::size_t MostChips = 400;
constexpr float Crowd = 60;  // cubes in the air; more would hide the vehicle behind them

class FlyingCubesImpl final : public FlyingCubes,
                              public Initializable,
                              public Disposable,
                              public Tickable,
                              private Drawable {
 public:
  FlyingCubesImpl(Clock& clock, ViewSystem& view, CubesTypeController& types, PhysicsWorld& physics, Random& random)
      : clock_(clock), view_(view), types_(types), physics_(physics), random_(random) {}

  void Initialize() override { view_.Add(static_cast<Drawable&>(*this)); }
  void Dispose() override { view_.Remove(static_cast<Drawable&>(*this)); }

  void Fly(const Material& look, glm::vec3 position, glm::vec3 speed, glm::vec3 spin) override {
    due_ += std::max(0.f, 1 - static_cast<float>(cubes_.size()) / Crowd);
    if (due_ < 1) return;
    due_ -= 1;
    Flight flight;
    flight.batch = BatchOf(look);
    flight.pose.position = position;
    flight.speed = speed;
    flight.spin = spin;
    cubes_.push_back(flight);
  }
  void Chips(Colour colour, glm::vec3 position, glm::vec3 speed, int count) override {
    Material plain;
    plain.colour = colour;
    for (int i = 0; i < count && chips_.size() < MostChips; ++i) {
      Flight chip;
      chip.batch = BatchOf(plain);
      chip.pose.position = position + random_.InsideUnitSphere() * 0.3f;
      chip.speed = speed * random_.Range(0.3f, 0.8f) + random_.InsideUnitSphere() * 5.f;
      chip.spin = random_.InsideUnitSphere() * 700.f;
      chips_.push_back(chip);
    }
  }

  void Tick() override {
    Advance(cubes_, FlyPeriod);
    Advance(chips_, ChipPeriod);
  }

 private:
  struct Flight {
    BatchId batch = 0;
    Pose pose;
    glm::vec3 speed{0}, spin{0};
    float progress = 0;  // from 0 to 1
  };

  void Advance(std::vector<Flight>& flights, float period) {
    const float seconds = clock_.DeltaTime();
    for (Flight& flight : flights) {
      flight.progress += seconds / period;
      flight.speed += physics_.gravity * seconds;
      flight.pose.position += flight.speed * seconds;
      const glm::vec3 turn = glm::radians(flight.spin) * (seconds / 2);  // small enough to do without sines
      flight.pose.rotation = glm::normalize(glm::quat(1, turn.x, turn.y, turn.z) * flight.pose.rotation);
    }
    std::erase_if(flights, [](const Flight& flight) { return flight.progress > 1; });
  }

  BatchId BatchOf(const Material& look) {
    for (const auto& [material, batch] : batches_) {
      if (material == look) return batch;
    }
    const BatchId batch = view_.Batch({types_.LooseCube().id, 0, look, false, 0}, types_.LooseCube().bounds);
    batches_.emplace_back(look, batch);
    return batch;
  }

  void Draw(ViewSystem& view) override {
    const auto draw = [&](const std::vector<Flight>& flights, float size) {
      for (const Flight& flight : flights) {
        Pose pose = flight.pose;
        const float left = std::clamp((1 - flight.progress) / (1 - ShrinksFrom), 0.f, 1.f);
        pose.scale = glm::vec3(size * left);
        view.AddMoving(flight.batch, MakeInstance(pose));
      }
    };
    draw(cubes_, StartScale);
    draw(chips_, ChipSize);
  }

  Clock& clock_;
  ViewSystem& view_;
  CubesTypeController& types_;
  PhysicsWorld& physics_;
  Random& random_;
  std::vector<Flight> cubes_, chips_;
  float due_ = 1;  // the fuller the air, the fewer cubes still fly: one for each whole 1
  std::vector<std::pair<Material, BatchId>> batches_;
};

}  // namespace

void BindFlyingCubes(Container& container) {
  container.Single<FlyingCubesImpl>().As<FlyingCubes>();
}
