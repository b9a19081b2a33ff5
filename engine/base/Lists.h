#pragma once
#include <algorithm>
#include <vector>

/// Takes one out of a list and leaves the others in their order. Fast for those that came last: thousands that go
/// together, the newest first, cost no more than their number.
template <class T>
void RemoveNewest(std::vector<T*>& all, const T* one) {
  const auto found = std::find(all.rbegin(), all.rend(), one);
  if (found != all.rend()) all.erase(std::next(found).base());
}
