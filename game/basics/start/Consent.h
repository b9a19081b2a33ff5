#pragma once
#include "engine/compose/Container.h"
#include "engine/content/Fields.h"
#include "engine/ui/Controls.h"
#include "engine/ui/Graphics.h"

class ConsentPopupReferenceHolder final : public Component {
 public:
  Ref<Button> buttonAccept, buttonOk, buttonTerms;
  Ref<Label> textOk;
  Ref<TextLinks> textTop;
  Ref<SceneObject> tick;
  FIELDS(buttonAccept, buttonOk, buttonTerms, textOk, textTop, tick)
};

/// The game's own question for consent, where the law asks for one and nobody else has a form for it.
class GdprUi {
 public:
  virtual ~GdprUi() = default;
  virtual bool IsPopUpShown() const = 0;
  /// Only while consent applies and has not been given.
  virtual void Show() = 0;
};
void BindGdprUi(Container& container);

/// Finds out whether consent applies, and waits for it.
void BindGDPRFlow(Container& container);
