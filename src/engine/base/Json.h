#pragma once
#include "engine/base/OrderedMap.h"

#include <concepts>
#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace seaside {

struct JsonMember;

// A JSON value. Objects keep the order of their keys; whole and real numbers are kinds of their own.
class Json {
 public:
  using Array = std::vector<Json>;
  using Object = OrderedMap<std::string, Json>;

  Json() = default;
  Json(const Json&) = default;
  Json(Json&&) = default;
  // By value: what is assigned may be a part of this one.
  Json& operator=(Json other) {
    _value.swap(other._value);
    return *this;
  }
  Json(std::nullptr_t) {}
  Json(std::same_as<bool> auto value) : _value(value) {}  // but no pointer as a flag
  Json(int value) : _value(int64_t{value}) {}
  Json(int64_t value) : _value(value) {}
  Json(uint32_t value) : _value(int64_t{value}) {}
  Json(size_t value) : _value(static_cast<int64_t>(value)) {}
  Json(float value);  // the shortest decimal that reads back as the same float
  Json(double value) : _value(value) {}
  Json(const char* text) : _value(std::string(text)) {}
  Json(std::string_view text) : _value(std::string(text)) {}
  Json(std::string text) : _value(std::move(text)) {}
  Json(Array items) : _value(std::move(items)) {}
  Json(Object members) : _value(std::move(members)) {}
  static Json MakeArray() { return Array(); }
  static Json MakeObject() { return Object(); }
  static Json MakeObject(std::initializer_list<JsonMember> members);

  // Throws std::runtime_error that names line and column.
  static Json Parse(std::string_view text);
  // Anything but printable ASCII as \uXXXX. An indent of 0 writes one compact line.
  std::string Write(int indent = 0) const;

  bool IsNull() const { return Is<std::monostate>(); }
  bool IsBool() const { return Is<bool>(); }
  bool IsInt() const { return Is<int64_t>(); }
  bool IsNumber() const { return IsInt() || Is<double>(); }
  bool IsText() const { return Is<std::string>(); }
  bool IsArray() const { return Is<Array>(); }
  bool IsObject() const { return Is<Object>(); }
  const char* KindName() const;

  // The value as that kind; throws std::runtime_error when it is another. Numbers convert into each other
  // (reals are cut toward zero).
  bool AsBool() const;
  int AsInt() const;
  int64_t AsInt64() const;
  float AsFloat() const { return static_cast<float>(AsDouble()); }
  double AsDouble() const;
  const std::string& AsText() const;
  const Array& Items() const;  // none for null
  Array& Items();              // null becomes an array
  const Object& Members() const;
  Object& Members();

  // Members of an object. The const form gives null for what is not there.
  bool Has(std::string_view key) const;
  const Json& operator[](std::string_view key) const;
  Json& operator[](std::string_view key);
  const Json& operator[](const char* key) const { return (*this)[std::string_view(key)]; }
  Json& operator[](const char* key) { return (*this)[std::string_view(key)]; }
  // Throws when the key is absent.
  const Json& At(std::string_view key) const;
  // The member as the kind of `other`, or `other` when it is absent or of another kind.
  bool Get(std::string_view key, bool other) const;
  int Get(std::string_view key, int other) const;
  float Get(std::string_view key, float other) const;
  std::string Get(std::string_view key, const char* other) const;

  // Items of an array.
  size_t Size() const;  // of an array or object; 0 for others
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
  mutable Json value;  // moved out of the list that it was written in
};

}  // namespace seaside
