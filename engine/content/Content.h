#pragma once
#include <filesystem>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/compose/Container.h"
#include "engine/content/ComponentTypes.h"
#include "engine/content/Element.h"
#include "engine/content/Fields.h"
#include "engine/scene/Scenes.h"

/// Everything that a designer would edit, read from the content folder:
///   scenes/      scenes/index.xml lists them by build index
///   templates/   objects to be made many times, screens among them
///   settings/    records of numbers that set feel and economy
///   tables/      rows of such records, as text in columns
///   palette.json colours by name
///
/// Objects are written as elements, one a component, one nesting level a child:
///
///   <object name="Lamp" position="2 0 5" rotation="0 90 0" scale="1 1 1" active="false" tag="Lamp" layer="5">
///     <MeshRenderer mesh="lamp"/>
///     <object name="Light"/>
///     <use template="ui/closeButton" name="Close">  what stands inside changes the template's own
///       <Rect size="90 90"/>                        components and children, or adds to them
///     </use>
///   </object>
///
/// A fault stops the reading with a ContentError that names file, line and what was expected, all of a file at once.
class Content {
 public:
  virtual ~Content() = default;

  /// A new object from templates/NAME.xml, at the place that the template gives it.
  virtual SceneObject& Create(const TemplateName& name, SceneObject& parent) = 0;
  virtual SceneObject& Create(const TemplateName& name, Scene& scene) = 0;
  /// The same, but still asleep: for changes before anything wakes. End with Scene::WakeUp.
  virtual SceneObject& CreateAsleep(const TemplateName& name, Scene& scene, SceneObject* parent) = 0;
  /// A new object with services of its own: `install` binds them over those of the parent, and they are started before
  /// the object wakes. Components of the template take them like those of the scene, as Lazy<T>.
  virtual SceneObject& CreateWithServices(const TemplateName& name, SceneObject& parent,
                                          const std::function<void(Container&, SceneObject& root)>& install) = 0;
  /// A copy of a live object with all below. References inside it point into the copy; subscriptions are not copied.
  virtual SceneObject& Copy(const SceneObject& object, SceneObject* parent) = 0;

  /// A record from any XML file of the content folder.
  template <class T>
  T Record(const std::string& path) {
    T record{};
    ReadRecord(path, [&](RecordReader& reader) { reader.Read(record); });
    return record;
  }
  /// A record from settings/NAME.xml.
  template <class T>
  T Settings(const std::string& name) {
    return Record<T>("settings/" + name + ".xml");
  }
  /// Rows from tables/NAME.txt: the first line names the fields, then one row a line; # begins a comment.
  template <class T>
  std::vector<T> Table(const std::string& name) {
    std::vector<T> rows;
    ReadTable("tables/" + name + ".txt", [&](RecordReader& reader) { reader.Read(rows.emplace_back()); });
    return rows;
  }

  /// Throws ContentError when the palette has no such colour.
  virtual Colour FindColour(std::string_view name) = 0;
  virtual bool HasFile(std::string_view folder, std::string_view name, std::string_view ending) = 0;
  virtual const std::filesystem::path& Folder() const = 0;
  virtual SceneSource& SceneFiles() = 0;

 protected:
  virtual void ReadRecord(const std::string& path, const std::function<void(RecordReader&)>& read) = 0;
  virtual void ReadTable(const std::string& path, const std::function<void(RecordReader&)>& readRow) = 0;
};

/// `types` may still grow until the first object is made.
std::unique_ptr<Content> MakeContent(std::filesystem::path folder, const ComponentTypes& types);

/// Offers the record of settings/NAME.xml as a service.
template <class T>
void BindSettings(Container& container, std::string name) {
  container.Single<T>([name = std::move(name)](Container& services) {
    return std::make_unique<T>(services.Get<Content>().template Settings<T>(name));
  });
}

/// Offers the first T that stands in the scene, or below an object, active or not, as a service. To find none is a
/// fault.
template <class T>
BindingOf<T> BindFromScene(Container& container, Scene& scene);
template <class T>
BindingOf<T> BindFromObject(Container& container, SceneObject& root);

[[noreturn]] void MissingInScene(std::string_view scene, std::string_view type);

template <class T>
BindingOf<T> BindFromScene(Container& container, Scene& scene) {
  T* found = scene.FindFirst<T>(true);
  if (!found) MissingInScene(scene.Name(), TypeName<T>());
  return container.Instance<T>(*found);
}

template <class T>
BindingOf<T> BindFromObject(Container& container, SceneObject& root) {
  T* found = root.GetInChildren<T>(true);
  if (!found) MissingInScene(root.Name(), TypeName<T>());
  return container.Instance<T>(*found);
}
