#include <fmt/format.h>

#include "platform/Bundles.h"
#include "platform/LocalWorld.h"

namespace {

class LocalBundles : public Bundles {
 public:
  LocalBundles(Content& content, Assets& assets, LocalWorld& world)
      : content_(content), assets_(assets), world_(world) {}

  Answer<long> DownloadSize(std::string_view address) override {
    if (!Find<TemplateKind>(address) && !Find<ModelKind>(address)) return Unknown<long>(address);
    return Answer<long>::Of(IsAway(address) ? SizeOfOneAway : 0);
  }

  Answer<bool> Download(std::string_view address) override {
    if (IsAway(address)) return Answer<bool>::Failure(fmt::format("No way to {}", address));
    return Answer<bool>::Of(true);
  }

  Answer<TemplateName> LoadTemplate(std::string_view address) override {
    const auto name = Find<TemplateKind>(address);
    return name && Loads(address) ? Answer<TemplateName>::Of(*name) : Unknown<TemplateName>(address);
  }

  Answer<std::shared_ptr<const SharedMesh>> LoadMesh(std::string_view address) override {
    using Mesh = std::shared_ptr<const SharedMesh>;
    const auto name = Find<ModelKind>(address);
    return name && Loads(address) ? Answer<Mesh>::Of(assets_.HoldMesh(*name)) : Unknown<Mesh>(address);
  }

 private:
  static constexpr long SizeOfOneAway = 1 << 20;

  static bool CameWithTheGame(std::string_view address) {
    return address.substr(0, address.find('/')).ends_with("Local");
  }
  bool IsAway(std::string_view address) const {
    return world_.bundles == LocalWorld::Bundles::Away && !CameWithTheGame(address);
  }
  bool Loads(std::string_view address) const {
    return world_.bundles == LocalWorld::Bundles::Here || CameWithTheGame(address);
  }

  template <class Kind>
  std::optional<AssetName<Kind>> Find(std::string_view address) const {
    AssetName<Kind> name{fmt::format("bundles/{}", address)};
    if (!content_.HasFile(Kind::Folder, name.name, Kind::Ending)) return std::nullopt;
    return name;
  }

  template <class T>
  static Answer<T> Unknown(std::string_view address) {
    return Answer<T>::Failure(fmt::format("{} could not be loaded", address));
  }

  Content& content_;
  Assets& assets_;
  LocalWorld& world_;
};

}  // namespace

void BindLocalBundles(Container& container) {
  container.Single<LocalBundles>().As<Bundles>();
}
