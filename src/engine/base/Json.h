#pragma once
#include "engine/base/OrderedMap.h"

#include <algorithm>
#include <concepts>
#include <cstdint>
#include <cstring>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace seaside {

struct JsonMember;

// The key of a member. Up to 22 bytes need no memory of their own. A save has a hundred thousand keys: with
// std::string, it holds the game up for a fifth longer, beyond its budget.
class JsonKey {
 public:
  explicit JsonKey(std::string_view text) {
    if (text.size() < kLong) {
      std::copy(text.begin(), text.end(), _bytes);
      _bytes[kLong] = static_cast<char>(text.size());
    } else {
      const auto* copy = new std::string(text);
      std::memcpy(_bytes, &copy, sizeof copy);
      _bytes[kLong] = kLong;
    }
  }
  JsonKey(const JsonKey& other) : JsonKey(std::string_view(other)) {}
  JsonKey(JsonKey&& other) noexcept {
    std::memcpy(_bytes, other._bytes, sizeof _bytes);
    other._bytes[kLong] = 0;
  }
  JsonKey& operator=(JsonKey other) noexcept {
    std::swap(_bytes, other._bytes);
    return *this;
  }
  ~JsonKey() {
    if (IsLong()) delete Long();
  }

  operator std::string_view() const {
    if (IsLong()) return *Long();
    return {_bytes, static_cast<size_t>(_bytes[kLong])};
  }
  friend bool operator==(const JsonKey& key, std::string_view text) { return std::string_view(key) == text; }
  friend std::string operator+(std::string text, const JsonKey& key) { return text += key; }
  friend std::string operator+(const JsonKey& key, std::string_view text) { return std::string(key) += text; }

 private:
  static constexpr size_t kLong = 23;

  bool IsLong() const { return _bytes[kLong] == kLong; }
  const std::string* Long() const {
    const std::string* text = nullptr;
    std::memcpy(&text, _bytes, sizeof text);
    return text;
  }

  char _bytes[kLong + 1];  // the text and its size; or the address of a long text, and kLong
};

// A JSON value. Objects keep the order of their keys. Integers and real numbers are different kinds.
class Json {
 public:
  using Array = std::vector<Json>;
  using Object = OrderedMap<JsonKey, Json>;

  Json() = default;
  Json(const Json&) = default;
  Json(Json&&) = default;
  // By value, because `other` can be a part of this value.
  Json& operator=(Json other) {
    _value.swap(other._value);
    return *this;
  }
  Json(std::nullptr_t) {}
  Json(std::same_as<bool> auto value) : _value(value) {}  // prevents the conversion of pointers
  Json(int value) : _value(int64_t{value}) {}
  Json(int64_t value) : _value(value) {}
  Json(uint32_t value) : _value(int64_t{value}) {}
  Json(size_t value) : _value(static_cast<int64_t>(value)) {}
  Json(float value);  // uses the shortest decimal that reads back as the same float
  Json(double value) : _value(value) {}
  Json(const char* text) : _value(std::string(text)) {}
  Json(std::string_view text) : _value(std::string(text)) {}
  Json(std::string text) : _value(std::move(text)) {}
  Json(Array items) : _value(std::move(items)) {}
  Json(Object members) : _value(std::move(members)) {}
  static Json MakeArray() { return Array(); }
  static Json MakeObject() { return Object(); }
  static Json MakeObject(std::initializer_list<JsonMember> members);

  // Throws std::runtime_error with the line and the column. If a key stands twice in an object, the later
  // value counts; `isStrict` makes that an error, too.
  static Json Parse(std::string_view text, bool isStrict = false);
  // Writes all characters except printable ASCII as \uXXXX. An indent of 0 gives one compact line.
  std::string Write(int indent = 0) const;

  bool IsNull() const { return Is<std::monostate>(); }
  bool IsBool() const { return Is<bool>(); }
  bool IsInt() const { return Is<int64_t>(); }
  bool IsNumber() const { return IsInt() || Is<double>(); }
  bool IsText() const { return Is<std::string>(); }
  bool IsArray() const { return Is<Array>(); }
  bool IsObject() const { return Is<Object>(); }
  const char* KindName() const;

  // Return the value, and throw std::runtime_error if it is of another kind. Numbers are converted (real ones
  // are cut toward zero).
  bool AsBool() const;
  int AsInt() const;
  int64_t AsInt64() const;
  float AsFloat() const { return static_cast<float>(AsDouble()); }
  double AsDouble() const;
  const std::string& AsText() const;
  const Array& Items() const;  // an empty list for null
  Array& Items();              // turns null into an array
  const Object& Members() const;
  Object& Members();

  // The members of an object. The const version returns null if there is no such key.
  bool Has(std::string_view key) const;
  const Json& operator[](std::string_view key) const;
  Json& operator[](std::string_view key);
  const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  Json& operator[](const char* key) { return (*this)[std::string_view(key)]; }
  // Adds a member without looking for its key, which must be new: Write reports a second one. Turns null into
  // an object.
  template <class Value>
  void Add(std::string_view key, Value&& value) {
    Members().Add(key, std::forward<Value>(value));
  }
  // Throws if there is no such key.
  const Json& At(std::string_view key) const;
  // Returns the member, or `other` if it is missing or of another kind.
  bool Get(std::string_view key, bool other) const;
  int Get(std::string_view key, int other) const;
  float Get(std::string_view key, float other) const;
  std::string Get(std::string_view key, const char* other) const;

  // Items of an array.
  size_t Size() const;  // also for objects; 0 for other kinds
  const Json& operator[](size_t index) const;
  const Json& operator[](int index) const { return (*this)[static_cast<size_t>(index)]; }
  void Push(Json item) { Items().push_back(std::move(item)); }

  friend bool operator==(const Json& a, const Json& b);

 private:
  template <class T>
  bool Is() const {
    return std::holds_alternative<T>(_value);
  }
  template <class T>
  const T& Expect(const char* kind) const;

  std::variant<std::monostate, bool, int64_t, double, std::string, Array, Object> _value;
};

struct JsonMember {
  std::string_view key;
  mutable Json value;  // moved out of the initializer list
};

}  // namespace seaside
