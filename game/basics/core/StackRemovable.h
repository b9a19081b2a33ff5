#pragma once
#include <algorithm>
#include <optional>
#include <vector>

/// A stack that also lets go of elements below its top.
template <class T>
class StackRemovable {
 public:
  void Push(T value) { values_.push_back(std::move(value)); }
  /// Nothing when the stack is empty.
  std::optional<T> Pop() {
    if (values_.empty()) return std::nullopt;
    T top = std::move(values_.back());
    values_.pop_back();
    return top;
  }
  /// The lowest element that equals it.
  void Remove(const T& value) {
    const auto found = std::find(values_.begin(), values_.end(), value);
    if (found != values_.end()) values_.erase(found);
  }
  bool Contains(const T& value) const { return std::find(values_.begin(), values_.end(), value) != values_.end(); }
  int Count() const { return static_cast<int>(values_.size()); }

 private:
  std::vector<T> values_;
};
