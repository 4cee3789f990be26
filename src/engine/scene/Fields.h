#pragma once
#include "engine/base/Json.h"
#include "engine/base/Ref.h"
#include "engine/base/Vector.h"
#include "engine/scene/Object.h"

#include <algorithm>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace seaside {

class Fields;

template <class T>
concept Described = requires(T& value, Fields& fields) {
  value.Describe(fields);
};
// Enums whose values are written by name: `std::vector<const char*> NamesOf(Mood)` beside the enum.
template <class T>
concept NamedEnum = std::is_enum_v<T> && requires(T value) {
  NamesOf(value);
};

// A described field, seen while Describe runs.
class Field {
 public:
  virtual ~Field() = default;
  virtual Json Get() const = 0;
  // Paths in the value are relative to `self`. Throws std::runtime_error if the value has the wrong kind.
  virtual void Set(const Json& value, Object* self) = 0;
  // Fields that name an object or a component on it.
  virtual bool IsReference() const { return false; }
  virtual bool IsReadOnly() const { return false; }
  virtual Tracked* Target() const { return nullptr; }
};

// Receives the description of a component or record. Each Describe is a list like this:
//   FIELDS(_walkSpeed, _jumpForce);  // named as they are
//   fields("text", _text);
//   fields.Read("IsInJump", [this] { return IsInJump(); });
//   fields.Call("OnEnableToolAction", [this] { OnEnableToolAction(); });
//   fields.Call("PlayShot", [this](const Json& id) { PlayShot(id.AsText()); });
class Fields {
 public:
  using Operation = std::function<void(const Json& argument)>;

  virtual ~Fields() = default;
  template <class T>
  void operator()(std::string_view name, T& value);
  // For FIELDS: `names` are those of the values, separated by ", ".
  template <class... T>
  void All(std::string_view names, T&... values) {
    const auto next = [&names] {
      const std::string_view name = names.substr(0, names.find(','));
      names.remove_prefix(std::min(name.size() + 2, names.size()));
      return name;
    };
    ((*this)(next(), values), ...);
  }
  // Can be read, but not set.
  template <class Getter>
  void Read(std::string_view name, Getter getter);
  // A function without an argument, or with one text, number or flag.
  template <class Function>
  void Call(std::string_view name, Function function) {
    if constexpr (std::is_invocable_v<Function>) {
      OnOperation(name, [function](const Json&) { function(); });
    } else {
      OnOperation(name, function);
    }
  }

 protected:
  virtual void OnField(std::string_view name, Field& field) = 0;
  virtual void OnOperation(std::string_view, const Operation&) {}
};

#define FIELDS(...) fields.All(#__VA_ARGS__, __VA_ARGS__)

// Converts all described fields to a JSON object and back. Only the fields in `values` are set. A field that
// can't be set is logged with `where`, and the others are still set.
enum class Unknown { Ignore, Report };  // what to do with values that no field is called after
template <Described T>
Json ToJson(T& described);
template <Described T>
void FromJson(T& described, const Json& values, Object* self, std::string_view where,
              Unknown unknown = Unknown::Ignore);

// Calls a function by name. Returns false if there is none. Exceptions are passed on.
bool CallOperation(Component& component, std::string_view name, const Json& argument = {});
// Finds the object of a path, relative to `self`: ".", "..", a child's path, the name of any descendant, or
// "/" and a path from the top of a scene.
Object* ResolvePath(std::string_view path, Object* self);

namespace detail {

class FieldWriter : public Fields {
 public:
  Json result = Json::MakeObject();

 protected:
  void OnField(std::string_view name, Field& field) override { result[name] = field.Get(); }
};

class FieldReader : public Fields {
 public:
  FieldReader(const Json& values, Object* self, std::string_view where, Unknown unknown);
  ~FieldReader() override { current = _outer; }
  void ReportUnknown() const;
  // The position for messages, for example "templates/door.json: door/SpriteRenderer.sprite", while a field
  // is being set. Otherwise empty.
  static std::string CurrentField();

 protected:
  void OnField(std::string_view name, Field& field) override;

 private:
  std::string Place() const;

  static FieldReader* current;  // records within records know where they stand
  FieldReader* _outer;
  const Json& _values;
  Object* _self;
  std::string_view _where, _name;
  Unknown _unknown;
  std::vector<const Json*> _taken;
};

[[noreturn]] void ThrowUnknownName(const std::string& name);
[[noreturn]] void ThrowNoTarget(const std::string& path);

// How a value of each type is written and read.
inline Json Write(const Json& value) { return value; }
inline void Read(Json& to, const Json& from, Object*) { to = from; }
template <class T>
requires std::is_arithmetic_v<T> Json Write(T value) {
  if constexpr (std::is_same_v<T, bool> || std::is_floating_point_v<T>)
    return value;
  else
    return static_cast<int64_t>(value);
}
template <class T>
requires std::is_arithmetic_v<T>
void Read(T& to, const Json& from, Object*) {
  if constexpr (std::is_same_v<T, bool>)
    to = from.AsBool();
  else if constexpr (std::is_floating_point_v<T>)
    to = static_cast<T>(from.AsDouble());
  else
    to = static_cast<T>(from.AsInt64());
}
inline Json Write(const std::string& value) { return value; }
inline void Read(std::string& to, const Json& from, Object*) { to = from.AsText(); }
Json Write(Vec2 value);  // [x, y]
void Read(Vec2& to, const Json& from, Object*);
Json Write(Vec3 value);  // [x, y, z]; z may be left out
void Read(Vec3& to, const Json& from, Object*);
Json Write(Color value);  // "#RRGGBB", "#RRGGBBAA", or [r, g, b, a] beyond those
void Read(Color& to, const Json& from, Object*);

template <class T>
requires std::is_enum_v<T> Json Write(T value) {
  if constexpr (NamedEnum<T>) {
    const auto names = NamesOf(value);
    const auto index = static_cast<size_t>(value);
    if (index < names.size()) return names[index];
  }
  return static_cast<int>(value);
}
template <class T>
requires std::is_enum_v<T>
void Read(T& to, const Json& from, Object*) {
  if constexpr (NamedEnum<T>) {
    if (from.IsText()) {
      const auto names = NamesOf(to);
      for (size_t i = 0; i < names.size(); ++i)
        if (from.AsText() == names[i]) return void(to = static_cast<T>(i));
      ThrowUnknownName(from.AsText());
    }
  }
  to = static_cast<T>(from.AsInt());
}

std::string PathOf(const Tracked* target);
template <class T>
Json Write(const Ref<T>& value) {
  T* target = value.Get();
  if (!target) return {};
  return PathOf(dynamic_cast<const Tracked*>(target));
}
template <class T>
void Read(Ref<T>& to, const Json& from, Object* self) {
  to = nullptr;
  if (from.IsNull()) return;
  Object* object = ResolvePath(from.AsText(), self);
  if constexpr (std::is_same_v<T, Object>) {
    to = object;
  } else if (object) {
    to = object->Get<T>();
  }
  if (!to) ThrowNoTarget(from.AsText());
}

template <Described T>
Json Write(const T& value) {
  return ToJson(const_cast<T&>(value));  // one Describe serves reading and writing
}
template <Described T>
void Read(T& to, const Json& from, Object* self) {
  from.Members();  // throws for anything else
  FromJson(to, from, self, "");
}
template <class T>
Json Write(const std::shared_ptr<T>& value) {
  return value ? Write(*value) : Json();
}
template <class T>
void Read(std::shared_ptr<T>& to, const Json& from, Object* self) {
  if (from.IsNull()) return void(to = nullptr);
  if (!to) to = std::make_shared<T>();
  Read(*to, from, self);
}
template <class T>
Json Write(const std::vector<T>& values) {
  Json list = Json::MakeArray();
  for (const T& value : values) list.Push(Write(value));
  return list;
}
template <class T>
void Read(std::vector<T>& to, const Json& from, Object* self) {
  to.clear();
  for (const Json& item : from.Items()) {
    T value{};
    Read(value, item, self);
    to.push_back(std::move(value));
  }
}
template <class T>
Json Write(const OrderedMap<std::string, T>& values) {
  Json object = Json::MakeObject();
  for (const auto& [key, value] : values) object[key] = Write(value);
  return object;
}
template <class T>
void Read(OrderedMap<std::string, T>& to, const Json& from, Object* self) {
  to.Clear();
  for (const auto& [key, item] : from.Members()) Read(to[key], item, self);
}

template <class T>
class FieldOf : public Field {
 public:
  explicit FieldOf(T& value) : _value(value) {}
  Json Get() const override { return Write(_value); }
  void Set(const Json& value, Object* self) override { Read(_value, value, self); }
  bool IsReference() const override { return kIsReference; }
  Tracked* Target() const override {
    if constexpr (kIsReference)
      return dynamic_cast<Tracked*>(_value.Get());
    else
      return nullptr;
  }

 private:
  static constexpr bool kIsReference = requires(T & value) { value.GetLife(); };
  T& _value;
};

template <class Getter>
class ComputedField : public Field {
 public:
  explicit ComputedField(Getter getter) : _getter(std::move(getter)) {}
  Json Get() const override { return Write(_getter()); }
  void Set(const Json&, Object*) override { throw std::runtime_error("can only be read"); }
  bool IsReadOnly() const override { return true; }
  Tracked* Target() const override {
    if constexpr (requires { _getter().GetLife(); })
      return dynamic_cast<Tracked*>(_getter().Get());
    else
      return nullptr;
  }

 private:
  Getter _getter;
};

}  // namespace detail

template <class T>
void Fields::operator()(std::string_view name, T& value) {
  detail::FieldOf<T> field(value);
  OnField(name, field);
}

template <class Getter>
void Fields::Read(std::string_view name, Getter getter) {
  detail::ComputedField<Getter> field(std::move(getter));
  OnField(name, field);
}

template <Described T>
Json ToJson(T& described) {
  detail::FieldWriter writer;
  described.Describe(writer);
  return std::move(writer.result);
}

template <Described T>
void FromJson(T& described, const Json& values, Object* self, std::string_view where, Unknown unknown) {
  detail::FieldReader reader(values, self, where, unknown);
  described.Describe(reader);
  reader.ReportUnknown();
}

}  // namespace seaside
