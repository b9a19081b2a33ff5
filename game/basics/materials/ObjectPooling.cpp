#include "game/basics/materials/ObjectPooling.h"

#include <deque>
#include <unordered_map>
#include <unordered_set>

#include "engine/physics/Body.h"
#include "engine/physics/Collider.h"
#include "engine/scene/Scenes.h"
#include "engine/view/MeshRenderer.h"
#include "game/basics/core/Layers.h"
#include "game/basics/materials/CubeMeshes.h"
#include "game/basics/materials/CubesCuttingUtils.h"
#include "game/basics/materials/CuttableObjectProperties.h"
#include "game/basics/materials/RollTypes.h"

namespace {

constexpr float CollectableSize = 0.525f;

struct PaletteKind {
  InLevelObjectType kind;
  int cubes;  // on each side
  int size;   // how many wait from the start
};
constexpr PaletteKind Palettes[] = {
    {InLevelObjectType::Palette1024, 32, 16}, {InLevelObjectType::Palette256, 16, 64},
    {InLevelObjectType::Palette64, 8, 128},   {InLevelObjectType::Palette16, 4, 512},
    {InLevelObjectType::Palette4, 2, 512},    {InLevelObjectType::Cube, 1, 4096},
};

class ObjectPoolingImpl final : public ObjectPooling, public Initializable {
 public:
  ObjectPoolingImpl(Scenes& scenes, PhysicsWorld& physics)
      : physics_(physics), scenes_(scenes), scene_(scenes.Persistent()), cache_(scene_.Create("Cache")) {}

  void Initialize() override {
    Layers::SetUp(physics_);
    subscriptions_.On(scenes_.OnSceneEnding, [this] { Reset(); });  // what is lent must not go with the scene
    for (const PaletteKind& palette : Palettes) AddPool(palette.kind, palette.cubes, palette.size);
    for (const InLevelObjectType kind : CubesCuttingUtils::CollectableObjectTypes()) AddPool(kind, 0, 1);
    for (const InLevelObjectType kind : RollSlicingUtils::CollectableObjectTypes()) AddPool(kind, 0, 1);
  }

  SceneObject& ParentOf(InLevelObjectType kind) override { return *pools_.at(kind).parent; }

  SceneObject& AcquireObject(InLevelObjectType kind) override {
    Pool& pool = pools_.at(kind);
    SceneObject* object = nullptr;
    while (!object && !pool.available.empty()) {
      object = pool.available.front().Get();  // one that was destroyed with a scene is passed over
      pool.available.pop_front();
    }
    if (!object) object = &Make(pool);
    pool.active.insert(object);
    return *object;
  }

  SceneObject& AcquireCollectableCube(InLevelObjectType kind, SceneObject* parent, bool spawnRigidbody,
                                      bool spawnCollider) override {
    SceneObject& cube = AcquireObject(kind);
    if (parent) cube.SetParent(parent);
    cube.SetLocalRotation({1, 0, 0, 0});
    cube.SetLocalScale(glm::vec3(1));
    cube.Get<MeshRenderer>()->SetStands(false);
    Body& body = *cube.Get<Body>();
    body.mass = 2.5f;
    body.linearDamping = 1;
    body.isKinematic = false;
    body.SetEnabled(spawnRigidbody);
    cube.Get<BoxCollider>()->SetEnabled(spawnCollider);
    cube.SetActive(true);
    OnCollectableCubeCreated.Raise(cube);
    return cube;
  }

  void AcceptAvailable(InLevelObjectType kind, SceneObject& object) override {
    Pool& pool = pools_.at(kind);
    if (pool.active.erase(&object) == 0) return;
    Rest(pool, object);
  }

  void Reset() override {
    for (auto& [kind, pool] : pools_) {
      for (SceneObject* object : std::exchange(pool.active, {})) Rest(pool, *object);
    }
  }

  int SetCollectableSize(InLevelObjectType kind, int size) override {
    Pool& pool = pools_.at(kind);
    const auto lost = std::erase_if(pool.available, [](const Ref<SceneObject>& object) { return !object; });
    while (static_cast<int>(pool.available.size()) < size) pool.available.push_back(Make(pool));
    while (static_cast<int>(pool.available.size()) > size) {
      pool.available.front()->Destroy();
      pool.available.pop_front();
    }
    return static_cast<int>(lost);
  }

 private:
  struct Pool {
    InLevelObjectType kind;
    int cubes;  // on each side of a palette; 0: a collectable
    std::string tag;
    SceneObject* parent;
    std::deque<Ref<SceneObject>> available;
    std::unordered_set<SceneObject*> active;
  };

  void AddPool(InLevelObjectType kind, int cubes, int size) {
    const std::string name(EnumName(kind));
    Pool& pool =
        pools_.emplace(kind, Pool{kind, cubes, cubes > 0 ? name : "Collectable", &scene_.Create(name, &cache_), {}, {}})
            .first->second;
    for (int i = 0; i < size; ++i) pool.available.push_back(Make(pool));
  }

  /// Switched off, under the parent of its kind.
  SceneObject& Make(Pool& pool) {
    SceneObject& object = scene_.CreateAsleep(pool.tag, pool.parent);
    object.SetActive(false);
    object.SetTag(pool.tag);
    object.SetLocalPosition({0, -1, 0});
    object.Add<CuttableObjectProperties>();
    const bool isPalette = pool.cubes > 0;
    object.SetLayer(isPalette ? Layers::Palettes : Layers::Collectables);
    if (!isPalette) {
      object.Add<MeshRenderer>();
      object.Add<Body>([](Body& body) { body.kind = Body::Kind::Loose; });
      object.Get<Body>()->SetEnabled(false);
    }
    object.Add<BoxCollider>([&](BoxCollider& box) {
      box.isTrigger = true;
      const float wide = static_cast<float>(pool.cubes) * CubeMeshes::Pitch;
      box.size = isPalette ? glm::vec3(wide, CubeMeshes::Height, wide) : glm::vec3(CollectableSize);
      if (isPalette) box.centre = {0, CubeMeshes::Height / 2, 0};
    });
    scene_.WakeUp(object);
    return object;
  }

  void Rest(Pool& pool, SceneObject& object) {
    object.SetActive(false);
    if (object.Parent() != pool.parent) object.SetParent(pool.parent);
    pool.available.push_back(object);
  }

  PhysicsWorld& physics_;
  Scenes& scenes_;
  Scene& scene_;
  SceneObject& cache_;
  std::unordered_map<InLevelObjectType, Pool> pools_;
  Subscriptions subscriptions_;
};

}  // namespace

void BindObjectPooling(Container& container) {
  container.Single<ObjectPoolingImpl>().As<ObjectPooling>();
}
