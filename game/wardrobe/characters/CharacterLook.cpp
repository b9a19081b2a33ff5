#include "game/wardrobe/characters/CharacterLook.h"

#include "engine/scene/SceneObject.h"
#include "game/wardrobe/characters/CharacterShopAllItems.h"
#include "game/wardrobe/characters/CharacterShopBundlesCacheManager.h"

void SkinnedMeshBundleComponent::SetPath(std::string address) {
  if (pathToModel == address) return;
  pathToModel = std::move(address);
  if (IsActive()) Load();
}

void SkinnedMeshBundleComponent::Load() {
  Object().StopRoutine(waiting_);
  if (pathToModel.empty()) return SetMesh(nullptr);
  const auto answer = bundles_.LoadMesh(pathToModel);
  if (answer.IsThere()) return SetMesh(answer.HasFailed() ? nullptr : answer.Value());
  waiting_ = Object().StartRoutine(Wait(answer));
}

Routine SkinnedMeshBundleComponent::Wait(Answer<std::shared_ptr<const SharedMesh>> answer) {
  co_await Until([&answer] { return answer.IsThere(); });
  if (!answer.HasFailed()) SetMesh(answer.Value());  // what was there before stays
}

void SkinnedMeshBundleComponent::SetMesh(std::shared_ptr<const SharedMesh> mesh) {
  Object().Get<MeshRenderer>()->SetMesh(mesh.get());
  mesh_ = std::move(mesh);
}

void CharacterLook::Wear(const CharacterModelData& worn) {
  if (worn.vip) return WearVip(worn.activeVip);
  hat->SetPath(worn.activeHat.empty() ? "" : CharacterMeshAddress(worn.activeHat));
  head->SetPath(CharacterMeshAddress(worn.activeHead));
  body->SetPath(CharacterMeshAddress(worn.activeBody));
}

void CharacterLook::WearVip(const std::string& id) {
  hat->SetPath("");
  head->SetPath("");
  body->SetPath(CharacterMeshAddress(id));
}

void CharacterDriver::OnStart() {
  subscriptions_.On(items_->OnWornChanged, [this] { Dress(); });
  subscriptions_.On(bundles_->OnBundleCached, [this] { Dress(); });
  Dress();
}

void CharacterDriver::Dress() {
  CharacterModelData worn;
  if (bundles_->BundleCached()) {
    worn = items_->CharacterModelData();
    if (!body.empty()) worn = {.activeHat = hat, .activeHead = head, .activeBody = body};
  }
  Object().Get<CharacterLook>()->Wear(worn);
}
