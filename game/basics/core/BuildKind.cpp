#include "game/basics/core/BuildKind.h"

#include <nlohmann/json.hpp>

#include "engine/base/Files.h"

CloudBuildManifest ReadManifest(Content& content, const StartOptions& start) {
  if (start.development) return {};
  const auto text = Files::Read(content.Folder() / "buildManifest.json");
  const auto json = nlohmann::json::parse(text.value_or(""), nullptr, false);
  if (!json.is_object()) return {};
  const auto field = [&](const char* name) {
    const auto found = json.find(name);
    return found != json.end() && found->is_string() ? found->get<std::string>() : std::string();
  };
  return {field("buildNumber"), field("cloudBuildTargetName")};
}

void BindCloudBuildManifest(Container& container) {
  container.Single<CloudBuildManifest>([](Container& services) {
    return std::make_unique<CloudBuildManifest>(ReadManifest(services.Get<Content>(), services.Get<StartOptions>()));
  });
}
