#pragma once

/// A call that can be kept, run later and compared: two are equal when they run the same operation on the same object.
///
///   queue.push_back(Action::Of<&ShopScreen::Show>(*this));
class Action {
 public:
  Action() = default;

  template <auto Operation, class Object>
  static Action Of(Object& object) {
    return Action(&object, [](void* target) { (static_cast<Object*>(target)->*Operation)(); });
  }

  /// An empty action does nothing.
  void operator()() const {
    if (run_) run_(target_);
  }
  explicit operator bool() const { return run_ != nullptr; }
  const void* Target() const { return target_; }
  friend bool operator==(const Action&, const Action&) = default;

 private:
  Action(void* target, void (*run)(void*)) : target_(target), run_(run) {}
  void* target_ = nullptr;
  void (*run_)(void*) = nullptr;
};
