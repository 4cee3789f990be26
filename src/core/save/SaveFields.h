#pragma once
#include "core/save/DataTranslateTool.h"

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

  // A value stays as it is if the record lacks it, or has another kind there.
  template <class T>
  void operator()(std::string_view key, T& value) {
    if constexpr (std::is_enum_v<T>) {
      int number = static_cast<int>(value);
      (*this)(key, number);
      value = static_cast<T>(number);
    } else if constexpr (requires { value.ArchiveSave(); }) {
      if (_to)
        _to->Add(key, value.ArchiveSave());
      else if (_from.Has(key))
        value.ArchiveLoad(_from[key]);
    } else if constexpr (requires { value.ToJson(); }) {
      if (_to)
        _to->Add(key, value.ToJson());
      else if (_from.Has(key))
        value.FromJson(_from[key]);
    } else if (_to) {
      _to->Add(key, value);
    } else {
      value = _from.Get(key, value);
    }
  }
  void operator()(std::string_view key, std::string& value) {
    if (_to)
      _to->Add(key, value);
    else
      value = _from.Get(key, value.c_str());
  }
  void operator()(std::string_view key, std::vector<std::string>& list) {
    if (_to)
      _to->Add(key, DataTranslateTool::StrListToJson(list));
    else if (_from[key].IsArray())
      DataTranslateTool::JsonToStrList(list, _from[key]);
  }
  // Damaged saves hold numbers beyond all bounds.
  template <class T>
  void operator()(std::string_view key, T& value, std::type_identity_t<T> least,
                  std::type_identity_t<T> most = std::numeric_limits<T>::max()) {
    (*this)(key, value);
    if (IsReading()) value = std::clamp(value, least, most);
  }
  // Without it, the record can't be read at all.
  template <class T>
  void Need(std::string_view key, T& value) {
    if (IsReading()) _from.At(key);  // throws
    (*this)(key, value);
  }
  // What a load finds by itself, or needs first.
  template <class T>
  void Write(std::string_view key, T&& value) {
    if (_to) _to->Add(key, std::forward<T>(value));
  }

 private:
  SaveFields(Json* to, const Json& from) : _to(to), _from(from) {}

  Json* _to;
  const Json& _from;
};

}  // namespace seaside
