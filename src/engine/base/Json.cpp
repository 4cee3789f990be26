/*
 * Turns text into a tree of values and back. Parse hands the text to the library's event parser,
 * and Builder puts each value where it belongs as the events arrive; WriteValue walks the tree
 * recursively. Typed access ends in Expect, which throws on a wrong kind, whereas const lookups by
 * key or index answer with a shared null, so a chain of them can run through missing parts.
 */
#include "engine/base/Json.h"

#include "engine/base/Log.h"
#include "engine/base/Numbers.h"
#include "engine/base/Text.h"

#include <nlohmann/json.hpp>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <stdexcept>

namespace seaside {

namespace {

const Json kNull;

// Builds our value from the library's parser events.
class Builder : public nlohmann::json_sax<nlohmann::json> {
 public:
  Builder(Json& root, bool isStrict) : _root(root), _isStrict(isStrict) {}

  bool null() override { return Put(Json()); }
  bool boolean(bool value) override { return Put(value); }
  bool number_integer(int64_t value) override { return Put(value); }
  // The parser reports integers without a minus sign here. 5 stays an integer, but
  // 9223372036854775808, one above INT64_MAX, becomes a real.
  bool number_unsigned(uint64_t value) override {
    return value <= static_cast<uint64_t>(INT64_MAX) ? Put(static_cast<int64_t>(value))
                                                     : Put(static_cast<double>(value));
  }
  bool number_float(double value, const std::string&) override { return Put(value); }
  bool string(std::string& value) override { return Put(std::move(value)); }
  bool binary(nlohmann::json::binary_t&) override { return false; }
  bool start_object(size_t) override { return Open(Json::MakeObject()); }
  bool start_array(size_t) override { return Open(Json::MakeArray()); }
  bool end_object() override { return Close(); }
  bool end_array() override { return Close(); }
  bool key(std::string& key) override {
    _key = std::move(key);
    return true;
  }
  // Throwing instead of returning false lets Parse ignore the parser's result.
  bool parse_error(size_t, const std::string&, const nlohmann::json::exception& error) override {
    throw std::runtime_error(error.what());
  }

 private:
  static constexpr size_t kDeepest = 512;  // deeper nesting is no data of ours and would exhaust the stack

  // Returns the place where the value now stands, not the argument, because Open keeps its
  // address.
  Json& Place(Json&& value) {
    if (_open.empty()) return _root = std::move(value);
    Json& parent = *_open.back();
    if (parent.IsObject()) {
      // Must come before the assignment below, which would replace the earlier value.
      if (_isStrict && parent.Has(_key))
        throw std::runtime_error("\"" + _key + "\" stands twice in one object");
      return parent[_key] = std::move(value);
    }
    parent.Push(std::move(value));
    return parent.Items().back();
  }
  bool Put(Json&& value) {
    Place(std::move(value));
    return true;
  }
  bool Open(Json&& value) {
    // Checked before the push: 512 containers can be open at once, and the next one throws.
    if (_open.size() == kDeepest) throw std::runtime_error("nested too deeply");
    _open.push_back(&Place(std::move(value)));
    return true;
  }
  bool Close() {
    _open.pop_back();
    return true;
  }

  Json& _root;
  bool _isStrict;
  // The containers being filled, outermost first. The addresses hold because only the innermost
  // one grows: its parent gets no further member until it is closed.
  std::vector<Json*> _open;
  // Needed only until its value begins. A nested object is placed under it before its own keys
  // overwrite it.
  std::string _key;
};

void WriteEscaped(std::string_view special, std::string& out) {
  for (const char16_t unit : ToUtf16(special)) {
    static constexpr std::string_view kShort = "\"\\\b\f\n\r\t", kLetters = "\"\\bfnrt";
    // The limit comes before the cast, which would turn U+010A into 0x0A, a line feed. Both
    // strings have the same order: a line feed is at index 4, where the letter is n.
    const size_t known = unit < 0x80 ? kShort.find(static_cast<char>(unit)) : kShort.npos;
    out += '\\';
    if (known != kShort.npos) {
      out += kLetters[known];
    } else {
      static constexpr char kDigits[] = "0123456789ABCDEF";
      out += 'u';
      for (int shift = 12; shift >= 0; shift -= 4) out += kDigits[(unit >> shift) & 15];
    }
  }
}

// Each round copies a plain run and escapes the special run after it. For a"b, the first round
// writes a and \", the second b. Bytes from 0x80 up are special whether char is signed or not.
void WriteText(std::string_view text, std::string& out) {
  const auto isPlain = [](char c) { return c >= 0x20 && c < 0x7F && c != '"' && c != '\\'; };
  out += '"';
  while (!text.empty()) {
    const auto special = std::find_if_not(text.begin(), text.end(), isPlain);
    const auto plain = std::find_if(special, text.end(), isPlain);
    out.append(text.begin(), special);
    if (special != plain) WriteEscaped({special, plain}, out);
    text = {plain, text.end()};
  }
  out += '"';
}

// to_chars gives the shortest digits that read back as the same double: 0.1 stays 0.1, and 2 gets
// its ".0" below.
void WriteReal(double value, std::string& out) {
  if (!std::isfinite(value)) value = 0;  // JSON has no such numbers
  char digits[32];
  const auto end = std::to_chars(digits, digits + sizeof digits, value).ptr;
  const std::string_view text(digits, static_cast<size_t>(end - digits));
  out += text;
  if (text.find_first_of(".e") == text.npos) out += ".0";  // stays a real when read again
}

void WriteValue(const Json& value, int indent, int depth, std::string& out) {
  const auto newLine = [&](int level) {
    if (indent == 0) return;
    out += '\n';
    out.append(static_cast<size_t>(indent * level), ' ');
  };
  if (value.IsArray() || value.IsObject()) {
    const bool isArray = value.IsArray();
    out += isArray ? '[' : '{';
    bool first = true;
    const auto separate = [&] {
      if (!first) out += ',';
      first = false;
      newLine(depth + 1);
    };
    if (isArray) {
      for (const Json& item : value.Items()) {
        separate();
        WriteValue(item, indent, depth + 1, out);
      }
    } else {
      for (const auto& [key, member] : value.Members()) {
        // Find gives one member for a key, so a second one with that key has another address. It
        // is logged but still written.
        if (value.Members().Find(key) != &member) Log::Error("\"" + key + "\" is written twice");
        separate();
        WriteText(key, out);
        out += indent ? ": " : ":";
        WriteValue(member, indent, depth + 1, out);
      }
    }
    // An empty container stays [] or {} on one line.
    if (!first) newLine(depth);
    out += isArray ? ']' : '}';
  } else if (value.IsText()) {
    WriteText(value.AsText(), out);
  } else if (value.IsInt()) {
    // Integers are handled before IsNumber, which is true for them as well and would give them a
    // ".0".
    out += std::to_string(value.AsInt64());
  } else if (value.IsNumber()) {
    WriteReal(value.AsDouble(), out);
  } else {
    out += value.IsNull() ? "null" : value.AsBool() ? "true" : "false";
  }
}

}  // namespace

Json::Json(float value) {
  // Most have two decimals or less. Below a limit, no two of those are the same float.
  const double hundredths = std::round(static_cast<double>(value) * 100);
  // 0.1f is 0.100000001490116 as a double. Its hundredths round to 10, 10 / 100 gives 0.1, and
  // that is the same float again, so 0.1 is stored.
  if (std::abs(hundredths) < 1e7 && static_cast<float>(hundredths / 100) == value) {
    _value = hundredths / 100;
    return;
  }
  // Other floats go through their shortest text: 0.123f fails the test above with 0.12, is printed
  // as 0.123 and read as that double.
  char digits[32];
  const auto end = std::to_chars(digits, digits + sizeof digits, value).ptr;
  double exact = 0;
  std::from_chars(digits, end, exact);
  _value = exact;
}

// Doesn't look for existing keys, so they must differ.
Json Json::MakeObject(std::initializer_list<JsonMember> members) {
  Object object;
  object.Reserve(members.size());
  for (const JsonMember& member : members) object.Add(member.key, std::move(member.value));
  return object;
}

Json Json::Parse(std::string_view text, bool isStrict) {
  Json root;
  Builder builder(root, isStrict);
  // The first flag makes text after the value an error, the second lets the parser skip comments.
  nlohmann::json::sax_parse(text, &builder, nlohmann::json::input_format_t::json, true, true);
  return root;
}

std::string Json::Write(int indent) const {
  std::string out;
  WriteValue(*this, indent, 0, out);
  return out;
}

const char* Json::KindName() const {
  // In the order of the variant's types, because its index selects the name.
  static constexpr const char* kNames[] = {"null",   "a flag", "a whole number", "a number",
                                           "a text", "a list", "an object"};
  return kNames[_value.index()];
}

template <class T>
const T& Json::Expect(const char* kind) const {
  if (const T* value = std::get_if<T>(&_value)) return *value;
  throw std::runtime_error(std::string("expected ") + kind + ", found " + KindName());
}

bool Json::AsBool() const { return Expect<bool>("a flag"); }
const std::string& Json::AsText() const { return Expect<std::string>("a text"); }
int64_t Json::AsInt64() const {
  if (const double* real = std::get_if<double>(&_value)) {
    // Just inside the range of int64_t, because casting a real beyond it is undefined. For the
    // same reason, NaN and the infinities give 0.
    constexpr double kEdge = 9.2e18;
    return std::isfinite(*real) ? static_cast<int64_t>(std::clamp(*real, -kEdge, kEdge)) : 0;
  }
  return Expect<int64_t>("a whole number");
}
// Truncate limits the result to the range of int: 3000000000 gives 2147483647. A double holds each
// int exactly, so the detour costs no digits there.
int Json::AsInt() const { return Truncate(IsInt() ? static_cast<double>(AsInt64()) : AsDouble()); }
double Json::AsDouble() const {
  return IsInt() ? static_cast<double>(AsInt64()) : Expect<double>("a number");
}

const Json::Array& Json::Items() const {
  static const Array kNone;
  return IsNull() ? kNone : Expect<Array>("a list");
}
Json::Array& Json::Items() {
  if (IsNull()) _value = Array();
  // Casting const away is allowed here, because this overload is called on a value that isn't
  // const.
  return const_cast<Array&>(Expect<Array>("a list"));
}
const Json::Object& Json::Members() const {
  static const Object kNone;
  return IsNull() ? kNone : Expect<Object>("an object");
}
Json::Object& Json::Members() {
  if (IsNull()) _value = Object();
  return const_cast<Object&>(Expect<Object>("an object"));
}

bool Json::Has(std::string_view key) const { return IsObject() && Members().Has(key); }
const Json& Json::operator[](std::string_view key) const {
  const Json* member = IsObject() ? Members().Find(key) : nullptr;
  return member ? *member : kNull;
}
// Unlike the const version, this turns null into an object and throws for other kinds.
Json& Json::operator[](std::string_view key) { return Members()[key]; }
const Json& Json::At(std::string_view key) const {
  if (const Json* member = IsObject() ? Members().Find(key) : nullptr) return *member;
  throw std::runtime_error("\"" + std::string(key) + "\" is missing");
}

bool Json::Get(std::string_view key, bool other) const {
  const Json& member = (*this)[key];
  return member.IsBool() ? member.AsBool() : other;
}
int Json::Get(std::string_view key, int other) const {
  const Json& member = (*this)[key];
  return member.IsNumber() ? member.AsInt() : other;
}
float Json::Get(std::string_view key, float other) const {
  const Json& member = (*this)[key];
  return member.IsNumber() ? member.AsFloat() : other;
}
std::string Json::Get(std::string_view key, const char* other) const {
  const Json& member = (*this)[key];
  return member.IsText() ? member.AsText() : other;
}

size_t Json::Size() const { return IsArray() ? Items().size() : IsObject() ? Members().Size() : 0; }
const Json& Json::operator[](size_t index) const {
  // A negative int index arrives as a huge size_t, fails the comparison and gives null.
  return IsArray() && index < Items().size() ? Items()[index] : kNull;
}

bool operator==(const Json& a, const Json& b) {
  // 1 equals 1.0. Two integers are compared as such, because doubles would make 9007199254740992
  // and 9007199254740993 equal.
  if (a.IsNumber() && b.IsNumber())
    return a.IsInt() && b.IsInt() ? a.AsInt64() == b.AsInt64() : a.AsDouble() == b.AsDouble();
  // The equal sizes matter below: the object test looks only for a's keys in b, and std::equal
  // doesn't check where b ends.
  if (a._value.index() != b._value.index() || a.Size() != b.Size()) return false;
  if (a.IsObject()) {  // the order of the keys does not matter
    return std::all_of(a.Members().begin(), a.Members().end(), [&b](const auto& member) {
      const Json* other = b.Members().Find(member.key);
      return other && *other == member.value;
    });
  }
  if (a.IsArray()) return std::equal(a.Items().begin(), a.Items().end(), b.Items().begin());
  if (a.IsText()) return a.AsText() == b.AsText();
  return a.IsNull() || a.AsBool() == b.AsBool();
}

}  // namespace seaside
