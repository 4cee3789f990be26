#pragma once
#include <bit>
#include <cstdint>
#include <functional>
#include <memory>
#include <stdexcept>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace seaside {

namespace detail {
struct TextHash {
  using is_transparent = void;
  size_t operator()(std::string_view text) const { return std::hash<std::string_view>()(text); }
};
}  // namespace detail

// A map whose entries stay in the order of their first insertion. Setting a key again keeps its position.
template <class Key, class Value>
class OrderedMap {
 public:
  static constexpr bool kHasTextKeys = std::is_convertible_v<const Key&, std::string_view>;
  // Text keys can be looked up with a string_view, without creating a string.
  using Look = std::conditional_t<kHasTextKeys, std::string_view, const Key&>;
  struct Entry {
    template <class From>
    Entry(Look newKey, From&& from) : key(newKey), value(std::forward<From>(from)) {}
    Key key;
    Value value;
  };

  OrderedMap() = default;
  OrderedMap(const OrderedMap& other) : _entries(other._entries) { Index(0); }
  OrderedMap(OrderedMap&&) = default;
  OrderedMap& operator=(OrderedMap other) {
    _entries.swap(other._entries);
    _places.swap(other._places);
    return *this;
  }

  bool IsEmpty() const { return _entries.empty(); }
  size_t Size() const { return _entries.size(); }
  void Reserve(size_t size) { _entries.reserve(size); }
  bool Has(Look key) const { return IndexOf(key) != kNone; }
  Value* Find(Look key) {
    const size_t i = IndexOf(key);
    return i == kNone ? nullptr : &_entries[i].value;
  }
  const Value* Find(Look key) const { return const_cast<OrderedMap*>(this)->Find(key); }
  const Value& At(Look key) const {
    if (const Value* value = Find(key)) return *value;
    throw std::out_of_range("no such key");
  }
  // Returns the value of the key. Creates it if there is none.
  Value& operator[](Look key) {
    if (Value* value = Find(key)) return *value;
    Add(key, Value());
    return _entries.back().value;
  }
  void Set(Look key, Value value) { (*this)[key] = std::move(value); }
  // Adds an entry without looking for its key, which must be new. The value is made in its place.
  template <class From>
  void Add(Look key, From&& from) {
    _entries.emplace_back(key, std::forward<From>(from));
    Index(_entries.size() - 1);
  }
  bool Remove(Look key) {
    const size_t i = IndexOf(key);
    if (i == kNone) return false;
    _entries.erase(_entries.begin() + static_cast<std::ptrdiff_t>(i));
    _places.reset();
    Index(0);
    return true;
  }
  void Clear() {
    _entries.clear();
    _places.reset();
  }

  auto begin() { return _entries.begin(); }
  auto end() { return _entries.end(); }
  auto begin() const { return _entries.begin(); }
  auto end() const { return _entries.end(); }

 private:
  static constexpr size_t kNone = static_cast<size_t>(-1);
  static constexpr size_t kIndexed = 40;  // with fewer entries a linear search is as fast as hashing
  using Hash = std::conditional_t<kHasTextKeys, detail::TextHash, std::hash<Key>>;

  size_t IndexOf(Look key) const {
    if (!_places) {
      for (size_t i = 0; i < _entries.size(); ++i)
        if (_entries[i].key == key) return i;
      return kNone;
    }
    const std::vector<uint32_t>& places = *_places;
    for (size_t at = Start(key); places[at] != 0; at = (at + 1) & (places.size() - 1))
      if (_entries[places[at] - 1].key == key) return places[at] - 1;
    return kNone;
  }
  size_t Start(Look key) const { return Hash()(key) * 0x9E3779B97F4A7C15 >> 32 & (_places->size() - 1); }
  void Index(size_t from) {
    if (_entries.size() <= kIndexed) return;
    if (!_places || _places->size() < 2 * _entries.size()) {
      _places = std::make_unique<std::vector<uint32_t>>(std::bit_ceil(4 * _entries.size()));
      from = 0;
    }
    for (; from < _entries.size(); ++from) {
      size_t at = Start(_entries[from].key);
      while ((*_places)[at] != 0) at = (at + 1) & (_places->size() - 1);
      (*_places)[at] = static_cast<uint32_t>(from + 1);
    }
  }

  std::vector<Entry> _entries;
  // The hash table of a large map (open addressing): each item is an entry's index + 1, or 0.
  std::unique_ptr<std::vector<uint32_t>> _places;
};

}  // namespace seaside
