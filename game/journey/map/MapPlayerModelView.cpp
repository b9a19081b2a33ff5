#include "game/journey/map/MapPlayerModelView.h"

#include "engine/content/Content.h"
#include "engine/scene/ObjectTweens.h"
#include "game/journey/map/MapDrive.h"
#include "game/journey/map/MapParts.h"
#include "game/journey/map/MapScene.h"
#include "game/level/ground/Car.h"

namespace {

constexpr float WheelTurn = 100;  // degrees in a unit of its way

void CopyTints(const SceneObject& from, const SceneObject& to) {
  const auto painted = from.GetAllInChildren<MeshRenderer>(true), copies = to.GetAllInChildren<MeshRenderer>(true);
  for (std::size_t i = 0; i < copies.size(); ++i) copies[i]->SetTint(painted[i]->Tint());
}

class MapPlayerModelViewImpl final : public MapPlayerModelView, public Tickable {
 public:
  MapPlayerModelViewImpl(Scene& scene, Content& content, Car& car, MapReferenceHolder& map, Clock& clock,
                         Tweens& tweens, MapAudioHandler& audio, Lazy<MapPartController> parts)
      : map_(map),
        clock_(clock),
        tweens_(tweens),
        audio_(audio),
        parts_(parts),
        model_(scene.Create("Vehicle", map.parent.Get())),
        ride_(scene.Create("Ride", &model_)),
        bodies_(scene.Create("Bodies", &ride_)) {
    // Neither its load nor its smoke come along.
    for (const SceneObject& part : car.bodiesParent->Children()) {
      if (&part != car.load.Get()) Copy(content, part, bodies_);
    }
    for (const SceneObject& part : car.model->Children()) {
      if (&part != car.bodiesParent.Get() && !part.Get<Particles>()) Copy(content, part, ride_);
    }
    if (const SceneObject* wheels = ride_.Find("Wheels")) {
      for (SceneObject& wheel : wheels->Children()) wheels_.push_back(&wheel);
    }
    map.smokeParticle->Object().SetParent(&model_, SceneObject::Keep::LocalPose);
  }

  SceneObject& CarModelTransform() const override { return model_; }
  void SetPosition(glm::vec3 position, glm::quat rotation, SceneObject& parent) override {
    model_.SetParent(&parent);
    model_.SetPosition(position);
    model_.SetRotation(rotation);
  }
  void SetParent(SceneObject* parent) override { model_.SetParent(parent ? parent : map_.parent->Parent()); }
  void SetActive(bool active) override {
    model_.SetActive(active);
    if (active) OnEnabled.Raise(*this, bodies_);
  }

  Routine MoveCarWait(std::vector<glm::vec3> path, bool isEven) override {
    map_.smokeParticle->Play();
    MapDrive drive(path, isEven, model_.Position(), model_.Rotation());
    Pitch(-20, 0.2f, 0.5f);
    while (!drive.IsOver()) {
      const float seconds = clock_.DeltaTime();
      drive.Step(seconds);
      model_.SetPosition(drive.Position());
      model_.SetRotation(drive.Rotation());
      bodies_.SetLocalRotation(RotateTowards(bodies_.LocalRotation(), drive.Lean(), drive.LeanTurn()));
      for (SceneObject* wheel : wheels_) {
        wheel->SetLocalRotation(wheel->LocalRotation() * FromEuler({drive.Speed() * seconds * WheelTurn, 0, 0}));
      }
      co_await NextFrame();
    }
    if (path.size() > 1) {
      Pitch(15, 0.5f, 0.4f);
      audio_.StopMove();
      co_await Seconds(0.4);
      co_await NextFrame();
    }
    map_.smokeParticle->Stop();
  }

  /// It rides over the buttons in its way, and sinks with the one that it has reached.
  void Tick() override {
    if (model_.IsActive()) ride_.SetLocalPosition({0, parts_->HeightAt(model_.Position()), 0});
  }

 private:
  static void Copy(Content& content, const SceneObject& part, SceneObject& to) {
    CopyTints(part, content.Copy(part, &to));
  }
  /// The body rocks on its wheels and comes to rest.
  void Pitch(float degrees, float there, float back) {
    const glm::quat from = bodies_.LocalRotation(), to = from * FromEuler({degrees, 0, 0});
    const auto turn = [this](glm::quat start, glm::quat end, float seconds) {
      return Tween(seconds, [this, start, end](float share) { bodies_.SetLocalRotation(Blend(start, end, share)); });
    };
    tweens_.Start(
        Tween::Sequence().Append(turn(from, to, there)).Append(turn(to, glm::quat(1, 0, 0, 0), back)).Of(bodies_));
  }

  MapReferenceHolder& map_;
  Clock& clock_;
  Tweens& tweens_;
  MapAudioHandler& audio_;
  Lazy<MapPartController> parts_;
  SceneObject& model_;
  SceneObject& ride_;    // all of it, on whatever it stands
  SceneObject& bodies_;  // leans
  std::vector<SceneObject*> wheels_;
};

}  // namespace

void BindMapPlayerModelView(Container& container) {
  container.Single<MapPlayerModelViewImpl>().As<MapPlayerModelView>();
}
