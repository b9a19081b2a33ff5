#include "engine/content/Content.h"

#include <fmt/format.h>

#include <mutex>
#include <sstream>
#include <unordered_map>

#include "engine/base/Files.h"
#include "engine/base/RuntimeUtils.h"
#include "engine/content/ObjectReader.h"
#include "engine/content/Palette.h"
#include "engine/scene/Scene.h"

namespace {

class ContentImpl final : public Content, private ContentNames, private SceneSource {
 public:
  ContentImpl(std::filesystem::path folder, const ComponentTypes& types)
      : folder_(std::move(folder)), types_(types), palette_(ReadPalette(folder_)) {}

  // ---- objects
  SceneObject& Create(const TemplateName& name, SceneObject& parent) override {
    return Woken(CreateAsleep(name, parent.GetScene(), &parent));
  }
  SceneObject& Create(const TemplateName& name, Scene& scene) override {
    return Woken(CreateAsleep(name, scene, nullptr));
  }
  SceneObject& CreateAsleep(const TemplateName& name, Scene& scene, SceneObject* parent) override {
    const ContentFile& file = Template(name.name);
    ObjectReader reader(*this, types_, scene);
    SceneObject& object = reader.Read(file, file.root, parent);
    reader.Finish();
    return object;
  }

  SceneObject& CreateWithServices(const TemplateName& name, SceneObject& parent,
                                  const std::function<void(Container&, SceneObject& root)>& install) override {
    Scene& scene = parent.GetScene();
    const ContentFile& file = Template(name.name);
    ObjectReader reader(*this, types_, scene);
    reader.GiveOwnServices();
    SceneObject& object = reader.Read(file, file.root, &parent);
    reader.Finish();
    try {
      Container& services = scene.ServicesOf(object);
      install(services, object);
      services.Start();
    } catch (...) {
      object.Destroy();
      throw;
    }
    return Woken(object);
  }

  SceneObject& Copy(const SceneObject& object, SceneObject* parent) override {
    Scene& scene = parent ? parent->GetScene() : object.GetScene();
    SceneObject& copy = scene.CreateAsleep(object.Name(), parent);
    CopyInto(object, copy);
    TurnReferences(object, copy, copy);
    return Woken(copy);
  }

  // ---- names
  Colour FindColour(std::string_view name) override {
    Colour colour;
    if (!LookUpColour(name, colour)) throw ContentError(fmt::format("palette.json:1: there is no colour {}", name));
    return colour;
  }
  bool LookUpColour(std::string_view name, Colour& colour) override {
    const auto found = palette_.find(std::string(name));
    if (found != palette_.end()) colour = found->second;
    return found != palette_.end();
  }
  bool HasFile(std::string_view folder, std::string_view name, std::string_view ending) override {
    const std::scoped_lock lock(mutex_);
    const std::string path = fmt::format("{}/{}{}", folder, name, ending);
    const auto found = known_.find(path);
    if (found != known_.end()) return found->second;
    return known_[path] = !name.empty() && std::filesystem::exists(folder_ / path);
  }
  const std::filesystem::path& Folder() const override { return folder_; }
  SceneSource& SceneFiles() override { return *this; }

 private:
  // ---- scenes
  std::vector<Description> List() override {
    std::vector<Description> scenes;
    for (const Element& scene : Read("scenes/index.xml").root.children) {
      scenes.push_back({scene.Text("name"), scene.Text("installer")});
    }
    return scenes;
  }
  void Prepare(const std::string& scene) override { Read(ScenePath(scene)); }
  void Fill(Scene& scene) override {
    const ContentFile& file = Read(ScenePath(scene.Name()));
    ObjectReader reader(*this, types_, scene);
    reader.ReadChildren(file, file.root, nullptr);
    reader.Finish();
    for (SceneObject& root : scene.Roots()) scene.WakeUp(root);  // the scene itself still sleeps
  }
  static std::string ScenePath(const std::string& scene) { return "scenes/" + scene + ".xml"; }

  const ContentFile& Template(const std::string& name) { return Read("templates/" + name + ".xml"); }

  const ContentFile& Read(const std::string& path) override {
    const std::scoped_lock lock(mutex_);
    auto& file = files_[path];
    if (!file) file = std::make_unique<ContentFile>(ReadElements(folder_, path));
    return *file;
  }

  SceneObject& Woken(SceneObject& object) {
    object.GetScene().WakeUp(object);
    return object;
  }

  void CopyInto(const SceneObject& from, SceneObject& to) {
    to.SetTag(from.Tag());
    to.SetLayer(from.Layer());
    to.SetActive(from.IsActive());
    to.SetLocalPose(from.LocalPose());
    for (const auto& component : from.Components()) {
      if (component->IsDestroyed()) continue;
      const ComponentTypes::Type* type = types_.Find(component->Type());
      if (!type) throw std::logic_error(fmt::format("a component of {} cannot be copied", from.Name()));
      Component& twin = type->add(to);
      twin.SetEnabled(component->IsEnabled());
      if (type->fields) CopyFields(*type, *component, twin);
    }
    for (const SceneObject& child : from.Children()) {
      if (child.IsDestroyed()) continue;
      SceneObject& twin = to.GetScene().CreateAsleep(child.Name(), &to);
      CopyInto(child, twin);
      to.GetScene().WakeUp(twin);
    }
  }

  static void CopyFields(const ComponentTypes::Type& type, Component& from, Component& to) {
    struct Fields final : FieldVisitor {
      void Visit(std::string_view, void* field, const FieldType&) override { all.push_back(field); }
      std::vector<void*> all;
    } source;
    type.fields(from, source);
    struct Copier final : FieldVisitor {
      void Visit(std::string_view, void* field, const FieldType& type) override { type.copy(field, *next++); }
      std::vector<void*>::const_iterator next;
    } copier;
    copier.next = source.all.begin();
    type.fields(to, copier);
  }

  void TurnReferences(const SceneObject& from, SceneObject& to, SceneObject& object) {
    struct Turner final : FieldVisitor {
      Turner(const SceneObject& from, SceneObject& to) : from(from), to(to) {}
      void Visit(std::string_view, void* field, const FieldType& type) override {
        if (type.turn) type.turn(field, from, to);
      }
      const SceneObject& from;
      SceneObject& to;
    } turner(from, to);
    for (const auto& component : object.Components()) {
      const ComponentTypes::Type* type = types_.Find(component->Type());
      if (type->fields) type->fields(*component, turner);
    }
    for (SceneObject& child : object.Children()) TurnReferences(from, to, child);
  }

  // ---- records
  void ReadRecord(const std::string& path, const std::function<void(RecordReader&)>& read) override {
    const ContentFile& file = Read(path);
    ContentFaults faults;
    ::ReadRecord(*this, file, file.root, faults, read);
    faults.Throw();
  }

  void ReadTable(const std::string& path, const std::function<void(RecordReader&)>& readRow) override {
    const std::optional<std::string> text = Files::Read(folder_ / path);
    if (!text) throw ContentError(path + ":1: there is no such file");
    ContentFile file{path, {}};
    ContentFaults faults;
    std::vector<std::string> names;
    std::istringstream lines(*text);
    int line = 0;
    bool isEmpty = true;
    for (std::string content; std::getline(lines, content);) {
      ++line;
      const std::string_view plain = std::string_view(content).substr(0, content.find('#'));
      const std::vector<std::string_view> parts = detail::SplitAtBlanks(plain);
      if (parts.empty()) continue;
      if (names.empty()) {
        names.assign(parts.begin(), parts.end());
        continue;
      }
      isEmpty = false;
      if (parts.size() != names.size()) {
        faults.Add(path, line, fmt::format("{} values for {} columns", parts.size(), names.size()));
        continue;
      }
      file.root = {"row", line, {}, {}};
      for (std::size_t i = 0; i < parts.size(); ++i) file.root.attributes.emplace_back(names[i], parts[i]);
      ::ReadRecord(*this, file, file.root, faults, readRow);
    }
    if (isEmpty) faults.Add(path, line, "there is no row");
    faults.Throw();
  }

  std::filesystem::path folder_;
  const ComponentTypes& types_;
  std::unordered_map<std::string, Colour> palette_;
  std::mutex mutex_;  // files are also read ahead on a worker
  std::unordered_map<std::string, std::unique_ptr<ContentFile>> files_;
  std::unordered_map<std::string, bool> known_;
};

}  // namespace

std::unique_ptr<Content> MakeContent(std::filesystem::path folder, const ComponentTypes& types) {
  return std::make_unique<ContentImpl>(std::move(folder), types);
}

void MissingInScene(std::string_view scene, std::string_view type) {
  RuntimeUtils::LogAndCrash(fmt::format("{} has no {}", scene, type));
}
