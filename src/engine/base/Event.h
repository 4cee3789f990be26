#pragma once
#include "engine/base/Owner.h"

#include <algorithm>
#include <deque>
#include <functional>
#include <memory>
#include <utility>

namespace seaside {

// Calls its listeners in the order in which they were added. Listeners can be added and removed during a
// call: a new one is called from the next time on, a removed one isn't called any more. Exceptions reach the
// caller. Copying an object with an event doesn't copy the listeners.
template <class... Args>
class Event {
 public:
  using Listener = std::function<void(Args...)>;

  Event() = default;
  Event(const Event&) {}
  Event(Event&&) = default;
  Event& operator=(const Event&) { return *this; }
  Event& operator=(Event&&) = default;
  ~Event() { Clear(); }  // if this happens during a call, the remaining listeners are skipped

  // The listener is removed with its owner, or by the returned id.
  int Add(Owner owner, Listener listener) {
    if (!_list) _list = std::make_shared<List>();
    _list->entries.push_back({++_list->lastId, std::move(owner), std::move(listener)});
    return _list->lastId;
  }
  // Only a listener that captures nothing needs no owner. One that must live for ever has the owner Owner().
  int Add(void (*listener)(Args...)) { return Add(Owner(), listener); }
  // Replaces all listeners of that owner. For owners that can be set up more than once.
  int Set(Owner owner, Listener listener) {
    RemoveAll(owner);
    return Add(std::move(owner), std::move(listener));
  }

  void Remove(int id) {
    RemoveIf([id](const Entry& entry) { return entry.id == id; });
  }
  void RemoveAll(const Owner& owner) {
    RemoveIf([&owner](const Entry& entry) { return entry.owner.Is(owner); });
  }
  void Clear() {
    RemoveIf([](const Entry&) { return true; });
  }
  bool IsEmpty() const {
    return !_list || std::all_of(_list->entries.begin(), _list->entries.end(), [](const Entry& entry) {
      return entry.id == kRemoved || entry.owner.IsGone();
    });
  }

  void operator()(Args... args) const {
    ForEach([&](const Listener& listener) { listener(args...); });
  }
  // The same, but the callers handle the exception of each listener separately.
  template <class Call>
  void ForEach(Call call) const {
    if (!_list) return;
    const std::shared_ptr<List> list = _list;  // a listener can destroy this event
    const int newest = list->lastId;
    Running running(*list);
    for (size_t i = 0; i < list->entries.size() && list->entries[i].id <= newest; ++i) {
      Entry& entry = list->entries[i];
      if (entry.id != kRemoved && entry.owner.IsGone()) list->Remove(entry);
      if (entry.id != kRemoved) call(entry.listener);
    }
  }

 private:
  static constexpr int kRemoved = 0;
  struct Entry {
    int id;
    Owner owner;
    Listener listener;
  };
  struct List {
    std::deque<Entry> entries;  // a deque, because the entries must not move while the list grows
    int lastId = kRemoved;
    int running = 0;
    bool hasRemoved = false;

    void Remove(Entry& entry) {
      entry.id = kRemoved;
      hasRemoved = true;
    }
    void Tidy() {
      if (running > 0 || !hasRemoved) return;
      hasRemoved = false;
      // Destroyed last, because the destructors of captured objects can use this event.
      std::deque<Entry> kept, gone;
      for (Entry& entry : entries) (entry.id == kRemoved ? gone : kept).push_back(std::move(entry));
      entries.swap(kept);
    }
  };
  struct Running {
    explicit Running(List& list) : list(list) { ++list.running; }
    ~Running() {
      --list.running;
      list.Tidy();
    }
    List& list;
  };

  template <class Test>
  void RemoveIf(Test test) {
    if (!_list) return;
    const std::shared_ptr<List> list = _list;
    for (Entry& entry : list->entries)
      if (entry.id != kRemoved && test(entry)) list->Remove(entry);
    list->Tidy();
  }

  std::shared_ptr<List> _list;
};

}  // namespace seaside
