/*
 * Sets described fields from JSON, and resolves the paths and colours found there. FromJson runs
 * Describe with a FieldReader, whose OnField looks up the value by the field's name, sets it, and
 * logs a failure so that the next field still gets its turn. Records inside records have readers
 * of their own, linked through the static pointer current, so messages can name the full position.
 * Readers must therefore be destroyed in the reverse order of their creation.
 */
#include "engine/scene/Fields.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/scene/World.h"

#include <algorithm>
#include <cmath>
#include <cstdio>

namespace seaside {

Object* ResolvePath(std::string_view path, Object* self) {
  if (path.starts_with('/')) {
    path.remove_prefix(1);
    // The object's own scene may not be open yet.
    if (const Object* scene = self ? &self->Scene() : nullptr) {
      // The path may begin with the scene's own name or leave it out: in the scene yard,
      // "/yard/door" looks for the child "door", but in another scene for "yard/door". The min
      // keeps substr in range if nothing follows the name.
      const std::string_view first = path.substr(0, path.find('/'));
      const Ref<Object> found =
          scene->Child(first == scene->Name() ? path.substr(std::min(first.size() + 1, path.size())) : path);
      if (found) return found.Get();
    }
    self = nullptr;
  }
  if (!self) return World::instance().Find(path).Get();
  while (self && path.starts_with("..")) {
    self = self->Parent().Get();
    path.remove_prefix(path.starts_with("../") ? 3 : 2);
  }
  if (!self || path.empty() || path == ".") return self;
  // An exact path below self wins. Otherwise only the first part may lie at any depth: for
  // "door/handle", a descendant called door is searched, and then handle from there.
  if (const Ref<Object> child = self->Child(path)) return child.Get();
  const size_t end = path.find('/');
  const Ref<Object> below = self->FindBelow(path.substr(0, end));
  return below && end != path.npos ? below->Child(path.substr(end + 1)).Get() : below.Get();
}

// Runs Describe only to pick up the operation, and calls it after Describe has returned. If a name
// is described twice, the last one counts.
bool CallOperation(Component& component, std::string_view name, const Json& argument) {
  struct Finder : Fields {
    std::string_view name;
    Operation found;
    void OnField(std::string_view, Field&) override {}
    void OnOperation(std::string_view operation, const Operation& call) override {
      if (operation == name) found = call;
    }
  } finder;
  finder.name = name;
  component.Describe(finder);
  if (!finder.found) return false;
  finder.found(argument);
  return true;
}

namespace detail {

FieldReader* FieldReader::current = nullptr;

FieldReader::FieldReader(const Json& values, Object* self, std::string_view where, Unknown unknown)
    : _outer(current), _values(values), _self(self), _where(where), _unknown(unknown) {
  // A record inside a record is read with an empty place and the default Ignore. Without taking
  // over the outer choice, unknown names in it would go unreported.
  if (_outer && where.empty()) _unknown = _outer->_unknown;
  current = this;
}

// If the outer reader stands at door/Lamp and is setting bulb, the reader of that record is at
// door/Lamp.bulb, and an error in its field size is logged for door/Lamp.bulb.size.
std::string FieldReader::Place() const {
  if (!_outer || !_where.empty()) return std::string(_where);
  return _outer->Place() + "." + std::string(_outer->_name);
}

std::string FieldReader::CurrentField() {
  return current && !current->_name.empty() ? current->Place() + "." + std::string(current->_name)
                                            : std::string();
}

void FieldReader::ReportUnknown() const {
  if (_unknown == Unknown::Ignore || _taken.size() == _values.Size()) return;
  for (const auto& [name, value] : _values.Members())
    if (std::find(_taken.begin(), _taken.end(), &value) == _taken.end())
      Log::Error(Place() + ": there is no field \"" + name + "\"");
}

void FieldReader::OnField(std::string_view name, Field& field) {
  const Json* value = _values.IsObject() ? _values.Members().Find(name) : nullptr;
  if (!value) {
    // A reference that is not set binds to the descendant of the same name.
    if (_self && field.IsReference() && !field.Target()) {
      if (const Ref<Object> target = _self->FindBelow(name)) {
        try {
          // The name serves as a path here. If the type doesn't fit, Read has already cleared the
          // reference before it throws, so it stays unset.
          field.Set(std::string(name), _self);
        } catch (const std::exception&) {  // the descendant has another type, so it isn't meant
        }
      }
    }
    return;
  }
  _name = name;
  if (_unknown == Unknown::Report) _taken.push_back(value);
  try {
    field.Set(*value, _self);
  } catch (const std::exception& error) {
    // The field may be partly changed by now: a list, for example, is cleared before its items are
    // read, and keeps those read before the error.
    Log::Error(Place() + "." + std::string(name) + ": " + error.what());
  }
  _name = {};
}

void ThrowUnknownName(const std::string& name) { throw std::runtime_error("unknown name \"" + name + "\""); }
void ThrowNoTarget(const std::string& path) {
  throw std::runtime_error("\"" + path + "\" leads to nothing of the wanted kind");
}

// A component is written as the path of its object; on reading, the type of the reference picks
// the component there.
std::string PathOf(const Tracked* target) {
  if (const auto* object = dynamic_cast<const Object*>(target)) return "/" + object->Path();
  if (const auto* component = dynamic_cast<const Component*>(target)) return "/" + component->Host().Path();
  return {};
}

Json Write(Vec2 value) { return Json::Array{value.x, value.y}; }
void Read(Vec2& to, const Json& from, Object*) {
  if (from.Items().size() != 2) throw std::runtime_error("expected [x, y]");
  to = {from[0].AsFloat(), from[1].AsFloat()};
}
Json Write(Vec3 value) { return Json::Array{value.x, value.y, value.z}; }
void Read(Vec3& to, const Json& from, Object*) {
  if (from.Items().size() != 2 && from.Items().size() != 3)
    throw std::runtime_error("expected [x, y] or [x, y, z]");
  to = {from[0].AsFloat(), from[1].AsFloat(), from.Size() == 3 ? from[2].AsFloat() : 0};
}

Json Write(Color value) {
  const float parts[] = {value.r, value.g, value.b, value.a};
  std::string text = "#";
  for (const float part : parts) {
    const float byte = part * 255;
    // Hex digits are used only if they lose nothing: 0.2 gives 51 and becomes 33, but 0.5 gives
    // 127.5, so the whole colour is written as numbers. The tolerance allows for float rounding.
    if (part < 0 || part > 1 || std::abs(byte - std::nearbyint(byte)) > 0.001f)
      return Json::Array{value.r, value.g, value.b, value.a};
    char digits[3];
    std::snprintf(digits, sizeof digits, "%02X", RoundHalfEven(byte));
    text += digits;
  }
  return value.a == 1 ? text.substr(0, 7) : text;
}

void Read(Color& to, const Json& from, Object*) {
  if (from.IsText()) {
    const std::string& text = from.AsText();
    uint32_t bits = 0;
    const bool isHex =
        text.size() > 1 && text[0] == '#' && text.find_first_not_of("0123456789abcdefABCDEF", 1) == text.npos;
    if (!isHex || (text.size() != 7 && text.size() != 9))
      throw std::runtime_error("expected a colour like \"#RRGGBB\"");
    bits = static_cast<uint32_t>(std::stoul(text.substr(1), nullptr, 16));
    // Six digits get a full alpha, so both lengths share the same shifts: FF8000 becomes FF8000FF,
    // and part(16) is 128 / 255, about 0.502.
    if (text.size() == 7) bits = bits << 8 | 0xFF;
    const auto part = [bits](int shift) { return static_cast<float>(bits >> shift & 0xFF) / 255; };
    to = {part(24), part(16), part(8), part(0)};
  } else {
    if (from.Items().size() != 3 && from.Items().size() != 4)
      throw std::runtime_error("expected [r, g, b] or [r, g, b, a]");
    to = {from[0].AsFloat(), from[1].AsFloat(), from[2].AsFloat(), from.Size() == 4 ? from[3].AsFloat() : 1};
  }
}

}  // namespace detail

}  // namespace seaside
