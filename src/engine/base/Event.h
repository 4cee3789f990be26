#pragma once
#include "engine/base/Owner.h"

#include <algorithm>
#include <deque>
#include <functional>
#include <memory>
#include <utility>

namespace seaside {

// Calls its listeners in the order in which they were added. Listeners may come and go while it runs: a new
// one hears the next call, a removed one hears nothing more. What a listener throws reaches the caller.
// The copy of a thing with an event starts without listeners.
template <class... Args>
class Event {
 public:
  using Listener = std::function<void(Args...)>;

  Event() = default;
  Event(const Event&) {}
  Event(Event&&) = default;
  Event& operator=(const Event&) { return *this; }
  Event& operator=(Event&&) = default;
  ~Event() { Clear(); }  // while it runs, too: nobody hears the rest

  // The listener leaves with its owner, or by the returned id.
  int Add(Owner owner, Listener listener) {
    if (!_list) _list = std::make_shared<List>();
    _list->entries.push_back({++_list->lastId, std::move(owner), std::move(listener)});
    return _list->lastId;
  }
  int Add(Listener listener) { return Add(Owner(), std::move(listener)); }
  // In place of all that the owner had listening here: for whoever sets itself up more than once.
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
  // The same for callers who keep one listener's failure from the others.
  template <class Call>
  void ForEach(Call call) const {
    if (!_list) return;
    const std::shared_ptr<List> list = _list;  // a listener may destroy this event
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
    std::deque<Entry> entries;  // entries stay where they are while the list grows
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
      std::deque<Entry> kept, gone;  // what they hold goes last: its end may well come back to this event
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
