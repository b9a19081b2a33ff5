#pragma once
#include <functional>
#include <string>
#include <vector>

#include "engine/content/ComponentTypes.h"
#include "engine/content/Element.h"

/// What reading needs from the content around it.
class ContentNames {
 public:
  virtual ~ContentNames() = default;
  virtual const ContentFile& Read(const std::string& path) = 0;  // throws ContentError
  virtual bool HasFile(std::string_view folder, std::string_view name, std::string_view ending) = 0;
  virtual bool LookUpColour(std::string_view name, Colour& colour) = 0;
};

/// Makes objects from elements: first all objects with their components, then their fields, since a field may refer to
/// an object that comes later. Nothing wakes.
class ObjectReader {
 public:
  ObjectReader(ContentNames& names, const ComponentTypes& types, Scene& scene)
      : names_(names), types_(types), scene_(scene) {}
  /// What could not be read leaves nothing in the scene.
  ~ObjectReader();

  /// The object that is read next gets services of its own.
  void GiveOwnServices() { givesOwnServices_ = true; }
  /// `element` is an <object>, or a <scene> whose objects become roots.
  SceneObject& Read(const ContentFile& file, const Element& element, SceneObject* parent);
  void ReadChildren(const ContentFile& file, const Element& element, SceneObject* parent);
  /// Sets all fields; throws ContentError with all faults.
  void Finish();

 private:
  struct Pending {  // a component whose fields are still to be set
    const ContentFile* file;
    const Element* element;
    SceneObject* object;
    Component* component;
    const ComponentTypes::Type* type;
  };

  SceneObject& Create(std::string name, SceneObject* parent);
  SceneObject& Make(const ContentFile& file, const Element& element, SceneObject* parent);
  void Apply(const ContentFile& file, const Element& element, SceneObject& object, bool changes);
  void Place(const ContentFile& file, const Element& element, SceneObject& object);
  void AddComponent(const ContentFile& file, const Element& element, SceneObject& object, bool changes);

  ContentNames& names_;
  const ComponentTypes& types_;
  Scene& scene_;
  ContentFaults faults_;
  std::vector<Pending> pending_;
  SceneObject* under_ = nullptr;     // the parent of all that is read
  std::vector<SceneObject*> fresh_;  // its new children, until all is well
  bool givesOwnServices_ = false;
  int depth_ = 0;  // of templates inside templates
};

/// Fills a settings record from an element.
void ReadRecord(ContentNames& names, const ContentFile& file, const Element& element, ContentFaults& faults,
                const std::function<void(RecordReader&)>& read);
