#pragma once
#include <string_view>

#include "engine/base/Event.h"
#include "engine/base/Routine.h"
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"

/// A place to build: the number in the names of its templates, such as bundles/Decor12.xml.
struct PlaceNumber {
  int value = 0;
};
template <>
struct FieldTypeOf<PlaceNumber> {
  static constexpr FieldType Make() {
    return {"a whole number",
            [](void* field, std::string_view text, FieldContext& context) {
              if (!context.HasFile("templates", "bundles/Decor" + std::string(text), ".xml"))
                context.Fault("there is no place " + std::string(text));
              return detail::ParseNumber(text, static_cast<PlaceNumber*>(field)->value);
            },
            nullptr, &detail::Copy<PlaceNumber>};
  }
};

/// Which place belongs to a level's template: tables/decorations.txt. Throws std::out_of_range for an unknown name.
class DecorationLevelMatch {
 public:
  virtual ~DecorationLevelMatch() = default;
  /// `levelName`: of the template, such as Level7.
  virtual int PlaceOf(std::string_view levelName) const = 0;
  virtual int PlaceOn(int levelIndex) const = 0;
};
void BindDecorationLevelMatch(Container& container);

/// What the current level's place is made of.
class DecorationResourcesLevelLoad {
 public:
  virtual ~DecorationResourcesLevelLoad() = default;
  virtual const TemplateName& DecorationTemplate() const = 0;
  virtual const TemplateName& DecorationGroundMaterial() const = 0;
  virtual const TemplateName& BoxTemplate() const = 0;
  /// Whether nothing of it must be fetched any more. What nobody can tell is not there.
  virtual Routine CheckCurrentLevelCached(bool* cached) = 0;
  virtual Routine StartLoad(bool* loaded) = 0;
};
void BindDecorationResourcesLevelLoad(Container& container);

/// Fetches the places that didn't come with the game.
class DecorationResourcesRemotePartLoad {
 public:
  virtual ~DecorationResourcesRemotePartLoad() = default;
  virtual bool IsRemoteLoaded() const = 0;
  Event<bool> OnLoadedEvent;  // whether it went well
  virtual void LoadRemoteAssets() = 0;
};
void BindDecorationResourcesRemotePartLoad(Container& container);

/// Which places are here.
class DecorationResourcesState {
 public:
  virtual ~DecorationResourcesState() = default;
  virtual bool IsCurrentLevelCached() const = 0;
  virtual bool IsLevelCached(int place) const = 0;
};
void BindDecorationResourcesState(Container& container);
