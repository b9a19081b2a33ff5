#include "engine/view/Particles.h"

#include "engine/scene/SceneObject.h"

void Particles::OnEnable() {
  if (!Object().IsInInterface()) view_.Add(*this);
}

void Particles::OnDisable() {
  view_.Remove(*this);
  isPlaying_ = false;
  particles_.clear();
}

void Particles::Burst(int count) {
  if (!IsActive()) return;
  const auto within = [this](glm::vec3 reach) {
    return glm::vec3(random_.Range(-reach.x, reach.x), random_.Range(-reach.y, reach.y),
                     random_.Range(-reach.z, reach.z));
  };
  for (int i = 0; i < count; ++i) {
    Particle particle;
    particle.pose.position = Object().TransformPoint(within(area / 2.f));
    particle.speed = speed + within(spread);
    particle.colour = PackedColour::Of(Mix(colour, {1, 1, 1, colour.a}, paler * random_.Value()));
    particle.life = life * random_.Range(shortest, 1.f);
    if (tumbles) {
      particle.pose.rotation = random_.Rotation();
      particle.spin = within(glm::vec3(180));
    }
    particles_.push_back(particle);
  }
}

void Particles::OnUpdate() {
  const float seconds = clock_.DeltaTime();
  if (isPlaying_) {
    due_ += rate * seconds;
    const int count = static_cast<int>(due_);
    due_ -= static_cast<float>(count);
    Burst(count);
  }
  std::erase_if(particles_, [&](Particle& particle) {
    particle.age += seconds / particle.life;
    if (particle.age >= 1) return true;
    particle.speed.y -= gravity * seconds;
    particle.pose.position += particle.speed * seconds;
    if (tumbles) particle.pose.rotation = FromEuler(particle.spin * seconds) * particle.pose.rotation;
    const float now = particle.age < growing ? particle.age / growing : (1 - particle.age) / (1 - growing);
    particle.pose.scale = glm::vec3(size * std::max(now, 0.01f));
    return false;
  });
}

void Particles::Draw(ViewSystem& view) {
  if (particles_.empty()) return;
  const SharedMesh& shared = assets_.Mesh(mesh);
  const BatchId batch = view.Batch({shared.id, 0, Material{}, false, Object().Layer()}, shared.bounds);
  for (const Particle& particle : particles_) {
    Pose pose = particle.pose;
    if (goal) pose.position = glm::mix(pose.position, goal->Position(), particle.age * particle.age);
    view.AddMoving(batch, MakeInstance(view.PlaceOf(pose), particle.colour));
  }
}
