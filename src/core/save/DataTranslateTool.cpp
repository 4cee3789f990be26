/*
 * Converts values to JSON or plain text, and back. Small helpers do the shared work: boxes go
 * through the vector functions, dictionaries through one pair of templates, and the text of a
 * two-number vector through the reader for three. Each writer and its reader must agree on member
 * names and separators, so a change to one needs the same change in the other.
 */
#include "core/save/DataTranslateTool.h"

#include "core/GText.h"
#include "engine/base/Log.h"

namespace seaside {

namespace {

// Rounds to two decimals, halves to the even digit. All steps are in single precision, which decides what a
// half is.
float RoundForSave(float value) {
  const float scaled = value * 100;
  const bool isHalf = std::abs(scaled - std::trunc(scaled)) == 0.5f;
  // Half of a half ends in .25 or .75, so round meets no tie, and doubling gives an even number:
  // 0.125 becomes 12.5, 6.25, 6, 12 and then 0.12, while 0.375 becomes 0.38. Other values go to
  // the nearest whole number, the same way on both sides of zero.
  const float whole = isHalf        ? 2 * std::round(scaled / 2)
                      : scaled >= 0 ? std::floor(scaled + 0.5f)
                                    : std::ceil(scaled - 0.5f);
  return whole / 100;
}

float FloatAt(const Json& json, std::string_view key) {
  return json.At(key).IsNumber() ? json[key].AsFloat() : 0;
}
int IntAt(const Json& json, std::string_view key) { return json.At(key).IsNumber() ? json[key].AsInt() : 0; }

// Writes an array of pairs in the order of the dictionary: wood = 3 becomes [{"key": "wood",
// "value": 3}]. Unlike vectors, float values aren't rounded here.
template <class Dict>
Json DictToJson(const Dict& dict) {
  Json json = Json::MakeArray();
  for (const auto& [key, value] : dict) json.Push(Json::MakeObject({{"key", key}, {"value", value}}));
  return json;
}

// Skips a broken entry, so that the rest of the save can be loaded.
void LeaveOut(const Json& entry) { Log::Warning("a saved entry is left out: " + entry.Write()); }

template <class Dict, class Read>
Dict& JsonToDict(Dict& dict, const Json& json, Read read) {
  const Json::Array& entries = json.Items();  // or it throws, and the present ones stay
  dict = {};
  for (const Json& entry : entries) {
    // Of entries with the same key the first wins. A value of a wrong kind doesn't make an entry
    // broken; it is kept as 0.
    if (entry["key"].IsText() && entry.Has("value") && !dict.Has(entry["key"].AsText()))
      dict[entry["key"].AsText()] = read(entry, "value");
    else
      LeaveOut(entry);
  }
  return dict;
}

}  // namespace

Json DataTranslateTool::VecToJson(Vec3 value) {
  Json::Object parts;  // thousands are written for a save
  parts.Reserve(3);
  parts.Add("x", RoundForSave(value.x));
  parts.Add("y", RoundForSave(value.y));
  parts.Add("z", RoundForSave(value.z));
  return parts;
}
Vec3 DataTranslateTool::JsonToVec(const Json& json) {
  return {FloatAt(json, "x"), FloatAt(json, "y"), FloatAt(json, "z")};
}

Json DataTranslateTool::Vec2IntToJson(Vec2Int value) {
  return Json::MakeObject({{"x", value.x}, {"y", value.y}});
}
Vec2Int DataTranslateTool::JsonToVec2Int(const Json& json) { return {IntAt(json, "x"), IntAt(json, "y")}; }

Json DataTranslateTool::ColorToJson(Color value) {
  return Json::MakeObject({{"r", value.r}, {"g", value.g}, {"b", value.b}, {"a", value.a}});
}
Color DataTranslateTool::JsonToColor(const Json& json) {
  return {FloatAt(json, "r"), FloatAt(json, "g"), FloatAt(json, "b"), FloatAt(json, "a")};
}

// Position and size are rounded separately, so the far corner can move a little: from 0.004 to
// 1.008 is saved as position 0 and size 1, and is read back as 0 to 1, not 1.01.
Json DataTranslateTool::RectToJson(const Box& value) {
  return Json::MakeObject(
      {{"position", VecToJson(Vec3(value.min))}, {"size", VecToJson(Vec3(value.Size()))}});
}
// Only x and y are used, but JsonToVec reads z too, so both members must have one.
Box DataTranslateTool::JsonToRect(const Json& json) {
  const Vec2 position = JsonToVec(json.At("position")), size = JsonToVec(json.At("size"));
  return {position, position + size};
}

Json DataTranslateTool::StrIntDictToJson(const StrIntDict& dict) { return DictToJson(dict); }
DataTranslateTool::StrIntDict& DataTranslateTool::JsonToStrInt(StrIntDict& dict, const Json& json) {
  return JsonToDict(dict, json, IntAt);
}
Json DataTranslateTool::StrFloatDictToJson(const StrFloatDict& dict) { return DictToJson(dict); }
DataTranslateTool::StrFloatDict& DataTranslateTool::JsonToStrFloat(StrFloatDict& dict, const Json& json) {
  return JsonToDict(dict, json, FloatAt);
}

Json DataTranslateTool::StrListToJson(const std::vector<std::string>& list) {
  return Json::Array(list.begin(), list.end());
}
std::vector<std::string>& DataTranslateTool::JsonToStrList(std::vector<std::string>& list, const Json& json) {
  const Json::Array& texts = json.Items();
  list.clear();
  for (const Json& text : texts) {
    if (text.IsText())
      list.push_back(text.AsText());
    else
      LeaveOut(text);
  }
  return list;
}

std::string DataTranslateTool::GetDataStr(int value) { return std::to_string(value); }
// Nothing is escaped, so an item of a list must not contain "#": "a#b" would come back as two
// items.
std::string DataTranslateTool::GetDataStr(const std::string& value) { return value; }
std::string DataTranslateTool::GetDataStr(float value) { return FormatValue(value).Text(); }
std::string DataTranslateTool::GetDataStr(Vec2Int value) {
  return GText::GFormat("{0} {1}", {value.x, value.y});
}
std::string DataTranslateTool::GetDataStr(Vec3Int value) {
  return GText::GFormat("{0} {1} {2}", {value.x, value.y, value.z});
}

// C++ wants a specialization declared before its first use, so this one must stay above the one
// for Vec3Int, which calls it.
template <>
int DataTranslateTool::DecodeDataStr_single(std::string_view text) {
  int value = 0;
  return ParseInt(text, value) ? value : 0;
}
template <>
std::string DataTranslateTool::DecodeDataStr_single(std::string_view text) {
  return std::string(text);
}
template <>
float DataTranslateTool::DecodeDataStr_single(std::string_view text) {
  float value = 0;
  return ParseFloat(text, value) ? value : 0;
}
// Everything but "0" is true, even an empty text.
template <>
bool DataTranslateTool::DecodeDataStr_single(std::string_view text) {
  return text != "0";
}
template <>
Vec3Int DataTranslateTool::DecodeDataStr_single(std::string_view text) {
  // Missing numbers become empty parts, which read as 0, and extra ones are dropped: "3 4" gives
  // 3, 4, 0, and "1 2 3 4" gives 1, 2, 3.
  auto parts = Split(text, ' ');
  parts.resize(3);
  const auto part = [&parts](size_t i) { return DecodeDataStr_single<int>(parts[i]); };
  return {part(0), part(1), part(2)};
}
template <>
Vec2Int DataTranslateTool::DecodeDataStr_single(std::string_view text) {
  const Vec3Int all = DecodeDataStr_single<Vec3Int>(text);
  return {all.x, all.y};
}

DataTranslateTool::Data DataTranslateTool::DecodeDataStr_single(std::string_view text, DATA_TYPE type) {
  switch (type) {
    case DATA_TYPE::INT:
      return DecodeDataStr_single<int>(text);
    case DATA_TYPE::STRING:
      return DecodeDataStr_single<std::string>(text);
    case DATA_TYPE::FLOAT:
      return DecodeDataStr_single<float>(text);
    case DATA_TYPE::BOOL:
      return DecodeDataStr_single<bool>(text);
  }
  // Reached only if a number that names none of the four types was cast to DATA_TYPE. The caller
  // then gets the monostate, not a 0 or an empty text.
  Log::Info("dismatch datatype: " + std::to_string(static_cast<int>(type)));
  return {};
}

}  // namespace seaside
