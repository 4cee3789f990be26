/*
 * Evaluates tracks of numbers or colours and converts them to JSON and back. The constructor sorts
 * the keys, and At relies on that order. The templates are compiled here for float and Color, so
 * another type needs its own Between and instantiation.
 */
#include "engine/draw/Curve.h"

#include "engine/base/Numbers.h"
#include "engine/scene/Fields.h"

#include <algorithm>

namespace seaside {

namespace {

float Between(float a, float b, float share) { return Lerp(a, b, share); }
Color Between(Color a, Color b, float share) {
  return {Lerp(a.r, b.r, share), Lerp(a.g, b.g, share), Lerp(a.b, b.b, share), Lerp(a.a, b.a, share)};
}

template <class Value>
Json WriteTrack(const Track<Value>& track) {
  // The place of a single key gets lost, which doesn't change the result of At: the value holds
  // everywhere.
  if (track.Keys().size() == 1) return detail::Write(track.Keys()[0].value);
  Json list = Json::MakeArray();
  for (const auto& key : track.Keys()) list.Push(Json::Array{key.at, detail::Write(key.value)});
  return list;
}

template <class Value>
void ReadTrack(Track<Value>& to, const Json& from) {
  const auto read = [](const Json& value) {
    Value result{};
    detail::Read(result, value, nullptr);
    return result;
  };
  // A list that doesn't begin with a list is taken as one value, so a value that is itself a list
  // of numbers works too. An empty list gives a track without keys.
  if (!from.IsArray() || (from.Size() > 0 && !from[0].IsArray())) return void(to = read(from));
  std::vector<typename Track<Value>::Key> keys;
  for (const Json& pair : from.Items()) {
    if (pair.Size() != 2) throw std::runtime_error("expected [place, value]");
    keys.push_back({pair[0].AsFloat(), read(pair[1])});
  }
  // Assigned only after all pairs were read, so an exception leaves `to` as it was. The conversion
  // to a track sorts the keys.
  to = std::move(keys);
}

}  // namespace

template <class Value>
Track<Value>::Track(std::vector<Key> keys) : _keys(std::move(keys)) {
  // Stable, so two keys at the same place keep their order and make a jump.
  std::stable_sort(_keys.begin(), _keys.end(), [](const Key& a, const Key& b) { return a.at < b.at; });
}

template <class Value>
Value Track<Value>::At(float place) const {
  if (_keys.empty()) {
    if constexpr (std::is_same_v<Value, float>)
      return 1;
    else
      return {};
  }
  // The first key strictly after `place` ensures that the division below is never by zero. With
  // the keys [0, 1] and [2, 5], the place 0.5 gives 1 + 4 * 0.25 = 2.
  const auto next =
      std::find_if(_keys.begin(), _keys.end(), [place](const Key& key) { return key.at > place; });
  if (next == _keys.begin()) return next->value;
  const Key& last = *(next - 1);
  if (next == _keys.end()) return last.value;
  return Between(last.value, next->value, (place - last.at) / (next->at - last.at));
}

template class Track<float>;
template class Track<Color>;

Json Write(const Curve& curve) { return WriteTrack(curve); }
Json Write(const Gradient& gradient) { return WriteTrack(gradient); }
void Read(Curve& to, const Json& from, Object*) { ReadTrack(to, from); }
void Read(Gradient& to, const Json& from, Object*) { ReadTrack(to, from); }

}  // namespace seaside
