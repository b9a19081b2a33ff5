#pragma once
#include <algorithm>
#include <vector>

namespace Kit {

/// Something that may want to come up at the same moment as others.
class DuePopup {
 public:
  virtual ~DuePopup() = default;
  virtual int Priority() const = 0;  // the highest comes first
  virtual bool ShouldShow() const = 0;
  virtual void Postpone() = 0;  // another one comes first
  virtual void Show() = 0;
};

/// Chooses among them.
class PopupResolver {
 public:
  explicit PopupResolver(std::vector<DuePopup*> popups) : popups_(std::move(popups)) {}

  /// The one to show now; the others that are due are postponed. Null when none is due.
  DuePopup* Next() const {
    std::vector<DuePopup*> due;
    std::copy_if(popups_.begin(), popups_.end(), std::back_inserter(due),
                 [](auto* popup) { return popup->ShouldShow(); });
    const auto first =
        std::max_element(due.begin(), due.end(), [](auto* a, auto* b) { return a->Priority() < b->Priority(); });
    for (DuePopup* popup : due) {
      if (popup != *first) popup->Postpone();
    }
    return due.empty() ? nullptr : *first;
  }

 private:
  std::vector<DuePopup*> popups_;
};

}  // namespace Kit
