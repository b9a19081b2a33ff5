#pragma once
#include "engine/base/Event.h"
#include "engine/view/MeshRenderer.h"
#include "game/wardrobe/characters/CharacterShopData.h"
#include "platform/Bundles.h"

/// Shows a model that is fetched by its address, on the MeshRenderer beside it. It stays in memory while it is shown.
class SkinnedMeshBundleComponent final : public Component {
 public:
  explicit SkinnedMeshBundleComponent(Bundles& bundles) : bundles_(bundles) {}

  std::string pathToModel;  // empty: nothing
  FIELDS(pathToModel)

  void SetPath(std::string address);
  void OnEnable() override { Load(); }
  void OnDisable() override { SetMesh(nullptr); }

 private:
  void Load();
  Routine Wait(Answer<std::shared_ptr<const SharedMesh>> answer);
  void SetMesh(std::shared_ptr<const SharedMesh> mesh);
  Bundles& bundles_;
  std::shared_ptr<const SharedMesh> mesh_;
  RoutineId waiting_;
};

/// A figure and what it wears.
class CharacterLook final : public Component {
 public:
  Ref<SkinnedMeshBundleComponent> hat, head, body;
  FIELDS(hat, head, body)

  void Wear(const CharacterModelData& worn);
  /// The outfit alone.
  void WearVip(const std::string& id);
};

/// Dresses the figure beside it as the player's, wherever it stands, and follows each change:
///
///   <use template="vehicle/look" name="Car">
///     <object name="Bodies"><object name="Seat"><use
///     template="characters/figure"><CharacterDriver/></use></object></object>
///   </use>
class CharacterDriver final : public Component {
 public:
  CharacterDriver(Lazy<class CharacterShopAllItems> items, Lazy<class CharacterShopBundlesCacheManager> bundles)
      : items_(items), bundles_(bundles) {}

  std::string hat, head, body;  // worn instead of the player's choice, where the weather asks for it; may be empty
  FIELDS(hat, head, body)

  void OnStart() override;
  void OnDestroy() override { subscriptions_.Clear(); }

 private:
  void Dress();
  Lazy<CharacterShopAllItems> items_;
  Lazy<CharacterShopBundlesCacheManager> bundles_;
  Subscriptions subscriptions_;
};
