#pragma once
#include <deque>
#include <functional>
#include <memory>
#include <utility>

#include "engine/base/Owner.h"

namespace seaside {

// Calls its listeners in the order in which they were added. Listeners may come and go while it runs: a new
// one hears the next call, a removed one hears nothing more. What a listener throws reaches the caller.
template <class... Args>
class Event {
 public:
  using Listener = std::function<void(Args...)>;

  // The listener leaves with its owner, or by the returned id.
  int Add(Owner owner, Listener listener) {
    if (!_list) _list = std::make_shared<List>();
    _list->entries.push_back({++_list->lastId, std::move(owner), std::move(listener)});
    return _list->lastId;
  }
  int Add(Listener listener) { return Add(Owner(), std::move(listener)); }

  void Remove(int id) {
    RemoveIf([id](const Entry& entry) { return entry.id == id; });
  }
  void RemoveAll(const Owner& owner) {
    RemoveIf([&owner](const Entry& entry) { return entry.owner.Is(owner); });
  }
  void Clear() {
    RemoveIf([](const Entry&) { return true; });
  }
  bool IsEmpty() const { return !_list || _list->entries.empty(); }

  void operator()(Args... args) const {
    if (!_list) return;
    const std::shared_ptr<List> list = _list;  // a listener may destroy this event
    const int newest = list->lastId;
    Running running(*list);
    for (size_t i = 0; i < list->entries.size() && list->entries[i].id <= newest; ++i) {
      Entry& entry = list->entries[i];
      if (entry.id != kRemoved && entry.owner.IsGone()) entry.id = kRemoved;
      if (entry.id == kRemoved) continue;
      entry.listener(args...);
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
  };
  struct Running {
    explicit Running(List& list) : list(list) { ++list.running; }
    ~Running() {
      if (--list.running == 0) std::erase_if(list.entries, [](const Entry& entry) { return entry.id == kRemoved; });
    }
    List& list;
  };

  template <class Test>
  void RemoveIf(Test test) {
    if (!_list) return;
    if (_list->running == 0) {
      std::erase_if(_list->entries, test);
    } else {
      for (Entry& entry : _list->entries)
        if (test(entry)) entry.id = kRemoved;
    }
  }

  std::shared_ptr<List> _list;
};

}  // namespace seaside
