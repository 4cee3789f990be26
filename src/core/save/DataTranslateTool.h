#pragma once
#include "core/IntVector.h"
#include "engine/base/Json.h"
#include "engine/base/Text.h"
#include "engine/base/Vector.h"

#include <concepts>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace seaside {

enum class DATA_TYPE { INT, STRING, FLOAT, BOOL };

// Converts values to and from the JSON of saves. Reading throws if a member is missing; a member of a wrong
// kind reads as 0.
class DataTranslateTool {
 public:
  using StrIntDict = OrderedMap<std::string, int>;
  using StrFloatDict = OrderedMap<std::string, float>;

  static Json VecToJson(Vec3 value);  // rounded to two decimals
  static Vec3 JsonToVec(const Json& json);
  static Json Vec2IntToJson(Vec2Int value);
  static Vec2Int JsonToVec2Int(const Json& json);
  static Json ColorToJson(Color value);
  static Color JsonToColor(const Json& json);
  static Json RectToJson(const Box& value);  // rounded to two decimals
  static Box JsonToRect(const Json& json);
  // The read functions replace the content of the container.
  static Json StrIntDictToJson(const StrIntDict& dict);
  static StrIntDict& JsonToStrInt(StrIntDict& dict, const Json& json);
  static Json StrFloatDictToJson(const StrFloatDict& dict);
  static StrFloatDict& JsonToStrFloat(StrFloatDict& dict, const Json& json);
  static Json StrListToJson(const std::vector<std::string>& list);
  static std::vector<std::string>& JsonToStrList(std::vector<std::string>& list, const Json& json);

  // The same kinds of values as plain text: "1", "1.5", "3 4"; lists have "#" between their items.
  static std::string GetDataStr(int value);
  static std::string GetDataStr(const std::string& value);
  static std::string GetDataStr(float value);
  static std::string GetDataStr(std::same_as<bool> auto value) { return value ? "1" : "0"; }
  static std::string GetDataStr(Vec2Int value);
  static std::string GetDataStr(Vec3Int value);
  template <class T>
  static std::string GetDataStr(const std::vector<T>& list) {
    std::string text;
    for (size_t i = 0; i < list.size(); ++i) {
      if (i > 0) text += '#';
      text += GetDataStr(T(list[i]));
    }
    return text;
  }
  // A text that isn't a number reads as 0.
  template <class T>
  static T DecodeDataStr_single(std::string_view text);
  template <class T>
  static std::vector<T> DecodeDataStr(std::string_view text) {
    std::vector<T> list;
    for (const std::string_view part : Split(text, '#')) list.push_back(DecodeDataStr_single<T>(part));
    return list;
  }
  using Data = std::variant<std::monostate, int, std::string, float, bool>;
  static Data DecodeDataStr_single(std::string_view text, DATA_TYPE type);
};

}  // namespace seaside
