#pragma once
#include <memory>
#include <string_view>

#include "engine/base/Answer.h"
#include "engine/content/Fields.h"
#include "engine/view/Assets.h"

/// What is not part of the first download: decorations, figures. Each thing has an address.
///
/// On this machine all of it lies in the content folder: the template of an address is templates/bundles/ADDRESS.xml,
/// its model models/bundles/ADDRESS.xml. `LocalWorld::bundles` pretends that it doesn't, but for folders whose name
/// ends in Local: those came with the game.
class Bundles {
 public:
  virtual ~Bundles() = default;

  /// Bytes that must still be fetched: 0 when it is here. An unknown address fails; whoever reads a failure as 0 takes
  /// for present what is not.
  virtual Answer<long> DownloadSize(std::string_view address) = 0;
  /// Fetches whatever the address needs.
  virtual Answer<bool> Download(std::string_view address) = 0;

  /// To be made with Content::Create.
  virtual Answer<TemplateName> LoadTemplate(std::string_view address) = 0;
  /// It stays in memory while somebody holds it.
  virtual Answer<std::shared_ptr<const SharedMesh>> LoadMesh(std::string_view address) = 0;
};
void BindLocalBundles(Container& container);
