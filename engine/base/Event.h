#pragma once
#include <algorithm>
#include <cstdint>
#include <functional>
#include <iterator>
#include <memory>
#include <type_traits>
#include <utility>
#include <vector>

#include "engine/base/Log.h"

/// Something that happened, told to whoever subscribed, in the order in which they did.
///
///   Event<int> OnCubesCut;                                   // a public member of the service that raises it
///   subscriptions_.On(cutter_.OnCubesCut, this, &Hud::Show); // in the subscriber
///
/// Handlers may subscribe, leave and raise again while an event is raised: whoever leaves is no longer called, whoever
/// joins is called from the next time on. Only the owner of an event raises it. Main thread only.
template <class... Args>
class Event;

/// What one object listens to. Everything ends with it, so make it the last member: it goes first.
class Subscriptions;

namespace detail {
struct ListenerList {
  virtual ~ListenerList() = default;
  virtual void Remove(std::uint64_t id) = 0;
};
}  // namespace detail

template <class... Args>
class Event {
 public:
  Event() = default;
  Event(const Event&) = delete;
  Event& operator=(const Event&) = delete;

  void Raise(Args... args) const {
    Tell([&](const Listener& listener) { listener.call(args...); });
  }
  /// Where everyone must hear of it: an error in one handler is logged under this name and leaves the others alone.
  void RaiseGuarded(std::string_view name, Args... args) const {
    Tell([&](const Listener& listener) { Guarded(name, [&] { listener.call(args...); }); });
  }

  bool HasSubscribers() const {
    if (!list_) return false;
    for (const auto& listener : list_->listeners) {
      if (listener->id != 0) return true;
    }
    return false;
  }

  /// Ends every subscription, whoever made it.
  void Clear() {
    const std::shared_ptr<List> list = list_;  // a handler may own this event
    if (!list) return;
    for (const auto& listener : list->listeners) listener->id = 0;
    list->Sweep();
  }

 private:
  friend class Subscriptions;

  struct Listener {
    std::uint64_t id;  // 0: has left
    std::function<void(Args...)> call;
  };

  struct List final : detail::ListenerList {
    std::vector<std::unique_ptr<Listener>> listeners;
    std::uint64_t lastId = 0;
    int raising = 0;

    void Remove(std::uint64_t id) override {
      for (const auto& listener : listeners) {
        if (listener->id == id) listener->id = 0;
      }
      Sweep();
    }
    void Sweep() {
      if (raising > 0) return;  // a handler that leaves inside its own call must outlive the call
      const auto gone = std::stable_partition(listeners.begin(), listeners.end(),
                                              [](const auto& listener) { return listener->id != 0; });
      // Out of the list before they are freed: what a handler owns may leave this event, too.
      std::vector<std::unique_ptr<Listener>> freed;
      std::move(gone, listeners.end(), std::back_inserter(freed));
      listeners.erase(gone, listeners.end());
    }
  };

  struct Raising {
    explicit Raising(List& list) : list_(list) { ++list_.raising; }
    ~Raising() {
      if (--list_.raising == 0) list_.Sweep();
    }
    Raising(const Raising&) = delete;
    Raising& operator=(const Raising&) = delete;
    List& list_;
  };

  template <class Call>
  void Tell(const Call& call) const {
    if (!list_) return;
    const std::shared_ptr<List> list = list_;  // a handler may end the owner of this event
    const std::size_t count = list->listeners.size();
    const Raising raising(*list);
    for (std::size_t i = 0; i < count; ++i) {
      if (const Listener& listener = *list->listeners[i]; listener.id != 0) call(listener);
    }
  }

  std::uint64_t Add(std::function<void(Args...)> call) {
    if (!list_) list_ = std::make_shared<List>();
    list_->listeners.push_back(std::make_unique<Listener>(Listener{++list_->lastId, std::move(call)}));
    return list_->lastId;
  }

  std::shared_ptr<List> list_;
};

class Subscriptions {
 public:
  Subscriptions() = default;
  Subscriptions(const Subscriptions&) = delete;
  Subscriptions& operator=(const Subscriptions&) = delete;
  ~Subscriptions() { Clear(); }

  /// `handler` takes the event's arguments, or none.
  template <class... Args, class Handler>
  requires std::is_invocable_v<Handler&, Args...> || std::is_invocable_v<Handler&>
  void On(Event<Args...>& event, Handler handler) {
    std::function<void(Args...)> call;
    if constexpr (std::is_invocable_v<Handler&, Args...>) {
      call = std::move(handler);
    } else {
      call = [handler = std::move(handler)](Args...) mutable { handler(); };
    }
    const std::uint64_t id = event.Add(std::move(call));
    kept_.push_back({event.list_, id});
  }

  template <class... Args, class Object, class Base, class... Taken>
  void On(Event<Args...>& event, Object* object, void (Base::*operation)(Taken...)) {
    On(event, [object, operation](Taken... args) { (object->*operation)(std::forward<Taken>(args)...); });
  }

  /// Leaves one event, however often it was subscribed to.
  template <class... Args>
  void Off(Event<Args...>& event) {
    const auto list = event.list_;
    if (!list) return;
    const auto left =
        std::stable_partition(kept_.begin(), kept_.end(), [&](const Kept& kept) { return kept.list.lock() != list; });
    const std::vector<Kept> leaving(left, kept_.end());
    kept_.erase(left, kept_.end());
    for (const Kept& kept : leaving) list->Remove(kept.id);
  }

  void Clear() {
    for (const Kept& kept : std::exchange(kept_, {})) {
      if (const auto list = kept.list.lock()) list->Remove(kept.id);
    }
  }

 private:
  struct Kept {
    std::weak_ptr<detail::ListenerList> list;
    std::uint64_t id;
  };
  std::vector<Kept> kept_;
};
