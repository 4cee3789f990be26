#pragma once
#include "core/save/DataTranslateTool.h"
#include "engine/base/Log.h"

#include <algorithm>
#include <limits>
#include <string>
#include <string_view>
#include <type_traits>
#include <vector>

namespace seaside {

// A record of a save, as DescribeSave sees it: the same list of fields writes it and reads it.
class SaveFields {
 public:
  static SaveFields To(Json& record) { return {&record, record}; }
  static SaveFields From(const Json& record) { return {nullptr, record}; }
  bool IsReading() const { return !_to; }

  // A value stays as it is if the record lacks it, or has something else there.
  template <class T>
  void operator()(std::string_view key, T& value) {
    if (_to) return Need(key, value);
    if (!_from.Has(key)) return;
    try {
      Need(key, value);
    } catch (const std::exception& error) {
      Log::Warning("a saved \"" + std::string(key) + "\" is left out: " + error.what());
    }
  }
  // Damaged saves hold numbers beyond all bounds.
  template <class T>
  void operator()(std::string_view key, T& value, std::type_identity_t<T> least,
                  std::type_identity_t<T> most = std::numeric_limits<T>::max()) {
    (*this)(key, value);
    if (IsReading()) value = std::clamp(value, least, most);
  }
  // For what the rest is of no use without: throws if the record lacks it, or has something else there.
  template <class T>
  void Need(std::string_view key, T& value) {
    if constexpr (requires { value.ArchiveSave(); }) {
      if (_to)
        _to->Add(key, value.ArchiveSave());
      else
        value.ArchiveLoad(_from.At(key));
    } else if constexpr (requires { value.ToJson(); }) {
      if (_to)
        _to->Add(key, value.ToJson());
      else
        value.FromJson(_from.At(key));
    } else if constexpr (std::is_same_v<T, std::vector<std::string>>) {
      if (_to)
        _to->Add(key, DataTranslateTool::StrListToJson(value));
      else
        DataTranslateTool::JsonToStrList(value, _from.At(key));
    } else if (_to) {
      _to->Add(key, value);
    } else {
      Read(_from.At(key), value);
    }
  }
  // Only writes: ArchiveLoad reads the value by itself, or nothing needs it.
  template <class T>
  void Write(std::string_view key, const T& value) {
    static_assert(!std::is_same_v<T, Json>, "a load would make it, too: write it in ArchiveSave");
    if (_to) _to->Add(key, value);
  }

 private:
  SaveFields(Json* to, const Json& from) : _to(to), _from(from) {}

  static void Read(const Json& json, bool& value) { value = json.AsBool(); }
  static void Read(const Json& json, int& value) { value = json.AsInt(); }
  static void Read(const Json& json, float& value) { value = json.AsFloat(); }
  static void Read(const Json& json, std::string& value) { value = json.AsText(); }

  Json* _to;
  const Json& _from;
};

}  // namespace seaside
